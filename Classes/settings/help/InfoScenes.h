#pragma once

#include "core/screen/NorvaScene.h"

/// A text that the service keeps as a web page.
class DocumentScene : public NorvaScene {
 public:
  bool init() override;

 protected:
  DocumentScene(std::string title, std::string url) : title_(std::move(title)), url_(std::move(url)) {}

 private:
  const std::string title_, url_;
};

struct AgreementScene : DocumentScene {
  AgreementScene();
};

/// Of the invitations.
struct AwardRuleScene : DocumentScene {
  explicit AwardRuleScene(const std::string& url);
};

struct AboutUSScene : NorvaScene {
  bool init() override;
};
