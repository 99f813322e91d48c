#pragma once

#include <boost/property_tree/ptree.hpp>
#include <optional>
#include <string>

/// The root element "resources" of an XML resource, comments and white space kept. Nothing, and a log line, when the
/// file is missing or damaged.
std::optional<boost::property_tree::ptree> readResourceXml(const std::string& name);
