#include "devtools/testing/TestReportXMLWriter.h"

#include <fmt/format.h>
#include <unicode/utf8.h>

#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "devtools/testing/TestReport.h"

namespace game {
namespace {

using Result = TestReport::ResultEnum;

/// Leaves out what is not good UTF-8, or not a character that XML allows.
std::string WithoutForbidden(std::string_view text) {
    std::string allowed;
    for (std::size_t start = 0, next = 0; start < text.size(); start = next) {
        UChar32 code = 0;
        U8_NEXT(text, next, text.size(), code);
        const bool isBlank = code == '\t' || code == '\n' || code == '\r';
        if (isBlank || (code >= ' ' && code != 0xfffe && code != 0xffff)) allowed += text.substr(start, next - start);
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
