#pragma once

#include <map>
#include <string>

/// A zip archive of these files, by name.
std::string Zipped(const std::map<std::string, std::string>& files);
