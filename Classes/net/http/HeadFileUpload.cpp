/*
 * Sends a multipart form with the login and, if there is a path, a picture. The form is built on
 * the worker thread when the transfer is set up, and belongs to this object, as libcurl reads it
 * throughout the transfer.
 */
#include "net/http/HeadFileUpload.h"

#include <curl/curl.h>

#include "net/http/ClientInfo.h"

engine::RefPtr<HeadFileUpload> HeadFileUpload::create(const std::string& url, const std::string& path,
                                                      CompleteFunc complete) {
  return engine::RefPtr<HeadFileUpload>::adopt(new HeadFileUpload(url, path, std::move(complete)));
}

HeadFileUpload::~HeadFileUpload() {
  // Null is allowed, for an upload that never started.
  curl_mime_free(form_);
}

void HeadFileUpload::OnInitCURL(void* curl) {
  HttpText::OnInitCURL(curl);
  // After the base class, whose wider choice of redirect protocols it narrows for https.
  keepContents(curl);
  form_ = curl_mime_init(curl);
  const auto addPart = [this](const char* name) {
    curl_mimepart* part = curl_mime_addpart(form_);
    curl_mime_name(part, name);
    return part;
  };
  const auto addText = [&](const char* name, const std::string& value) {
    // libcurl copies the data, so temporary strings will do.
    curl_mime_data(addPart(name), value.data(), value.size());
  };
  const ClientInfo& client = ClientInfo::get();
  addText("logintoken", client.loginToken());
  addText("deviceid", client.deviceId());
  addText("device_uuid2", client.newDeviceId());
  if (!path_.empty()) {
    curl_mimepart* picture = addPart("image_data");
    // Only names the file: libcurl reads it during the transfer.
    curl_mime_filedata(picture, path_.c_str());
    curl_mime_type(picture, "application/octet-stream");
  }
  curl_easy_setopt(curl, CURLOPT_MIMEPOST, form_);
  progress_.attach(curl);
}
