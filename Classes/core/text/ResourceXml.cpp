/*
 * Loads a resource file, parses it with Boost and returns the tree below its root element.
 */
#include "core/text/ResourceXml.h"

#include <boost/property_tree/xml_parser.hpp>
#include <sstream>

#include "core/Base.h"

std::optional<boost::property_tree::ptree> readResourceXml(const std::string& name) {
  const auto content = files::read(name);
  if (!content) {
    LOG(ERROR) << "can't read " << name;
    return {};
  }
  try {
    std::istringstream stream(*content);
    boost::property_tree::ptree document;
    read_xml(stream, document);
    // This throws too when the root has another name, so such a file also counts as damaged.
    return document.get_child("resources");
  } catch (const boost::property_tree::ptree_error& error) {
    LOG(ERROR) << name << " is damaged: " << error.what();
    return {};
  }
}
