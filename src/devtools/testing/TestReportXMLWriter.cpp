#include "devtools/testing/TestReportXMLWriter.h"

#include <fmt/format.h>

#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "devtools/testing/TestReport.h"

namespace game {
namespace {

using Result = TestReport::ResultEnum;

/// The bytes of the first character, if it is good UTF-8 and one that XML allows; else 0.
std::size_t AllowedLength(std::string_view text) {
    const auto first = static_cast<unsigned char>(text[0]);
    const auto length = static_cast<std::size_t>(std::countl_one(first));
    if (length == 0) return first >= ' ' || first == '\t' || first == '\n' || first == '\r';
    if (length == 1 || length > 4 || length > text.size()) return 0;

    char32_t code = first & 0x7fu >> length;
    for (const char next : text.substr(1, length - 1)) {
        if ((next & 0xc0) != 0x80) return 0;
        code = code << 6 | (next & 0x3f);
    }
    constexpr char32_t LEAST[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool isForbidden = (code >= 0xd800 && code <= 0xdfff) || code == 0xfffe || code == 0xffff || code > 0x10ffff;
    return code < LEAST[length] || isForbidden ? 0 : length;
}

std::string WithoutForbidden(std::string_view text) {
    std::string allowed;
    while (!text.empty()) {
        const std::size_t length = AllowedLength(text);
        allowed += text.substr(0, length);
        text.remove_prefix(std::max<std::size_t>(length, 1));
    }
    return allowed;
}

void SetText(pugi::xml_node element, const char* attribute, std::string_view text) {
    element.append_attribute(attribute) = WithoutForbidden(text).c_str();
}

void SetTime(pugi::xml_node element, float seconds) {
    SetText(element, "time", fmt::format("{:.7g}", seconds));
}

/// The library splits a section at the mark that would end it.
void AppendLog(pugi::xml_node testCase, const char* name, std::string_view text) {
    testCase.append_child(name).append_child(pugi::node_cdata).set_value(WithoutForbidden(text).c_str());
}

void AppendCase(pugi::xml_node suite, const TestReport& report) {
    pugi::xml_node testCase = suite.append_child("testcase");
    SetText(testCase, "name", report.Name);
    SetText(testCase, "classname", report.ClassName);
    SetTime(testCase, report.Duration);
    if (report.Result == Result::Skipped) {
        testCase.append_child("skipped");
    } else if (report.Result != Result::Passed) {
        const pugi::xml_node problem = testCase.append_child(report.Result == Result::Error ? "error" : "failure");
        SetText(problem, "message", report.ErrorMessage);
        SetText(problem, "type", report.ErrorType);
    }
    AppendLog(testCase, "system-out", report.SystemOutLog);
    AppendLog(testCase, "system-err", report.SystemErrorLog);
}

}  // namespace

void TestReportXMLWriter::WriteXML(const std::filesystem::path& filePath, const TestSuiteReport& report) {
    if (filePath.has_parent_path()) std::filesystem::create_directories(filePath.parent_path());
    std::ofstream file(filePath, std::ios::binary);
    WriteXML(file, report);
    if (!file.flush()) throw std::runtime_error(filePath.string() + " cannot be written");
}

void TestReportXMLWriter::WriteXML(std::ostream& writer, const TestSuiteReport& report) {
    pugi::xml_document document;
    pugi::xml_node declaration = document.append_child(pugi::node_declaration);
    declaration.append_attribute("version") = "1.0";
    declaration.append_attribute("encoding") = "utf-8";

    pugi::xml_node suite = document.append_child("testsuite");
    SetText(suite, "name", report.Name);
    suite.append_attribute("tests") = report.NumTests();
    suite.append_attribute("errors") = report.NumErrors();
    suite.append_attribute("failures") = report.NumFailures();
    suite.append_attribute("skipped") = report.NumSkipped();
    SetTime(suite, report.Time());
    for (const TestReport& one : report.TestReports) AppendCase(suite, one);
    document.save(writer, "", pugi::format_raw);
}

std::string TestReportXMLWriter::GenerateXML(const TestSuiteReport& report) {
    std::ostringstream text;
    WriteXML(text, report);
    return text.str();
}

}  // namespace game
