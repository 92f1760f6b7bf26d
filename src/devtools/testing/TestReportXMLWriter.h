#pragma once

#include <filesystem>
#include <iosfwd>
#include <string>

namespace game {

struct TestSuiteReport;

/// Writes a report in the JUnit form. Whatever the captured texts hold, the document is well formed.
class TestReportXMLWriter {
public:
    /// Throws when the file cannot be written.
    static void WriteXML(const std::filesystem::path& filePath, const TestSuiteReport& report);
    static void WriteXML(std::ostream& writer, const TestSuiteReport& report);
    static std::string GenerateXML(const TestSuiteReport& report);
};

}  // namespace game
