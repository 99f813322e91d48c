// Shows the widgets in a window, or writes a picture of each page.

#include <cstdlib>
#include <iostream>

#include "Gallery.h"
#include "host/Application.h"
#include "host/View.h"
#include "testing/Driver.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/SpriteBlur.h"

namespace {

void useSamples() {
  for (const char* folder : {GALLERY_FOLDERS}) files::addSearchPath(folder);
}

// Runs the gallery in a window. The view and the file folders must be set up before the scene is
// created, as Gallery::init already loads sheets and builds the first page.
class GalleryApplication : public Application {
  bool applicationDidFinishLaunching() override {
    // Most of the display, in the shape of the design area.
    const Size display = View::displaySize(), design = Director::designSize;
    // The smaller ratio decides, so neither side takes more than 85% of the display. A display
    // twice the design's width and three times its height gives 0.85 * 2 = 1.7.
    const float scale = 0.85f * std::min(display.width / design.width, display.height / design.height);
    auto view =
        View::open("Norva Gallery", static_cast<int>(design.width * scale), static_cast<int>(design.height * scale));
    if (!view) return false;
    View::setInstance(std::move(view));
    // Not among the client's: the addresses of the gallery's downloads differ with each start.
    files::remove(GALLERY_FILES);
    files::setWritablePath(GALLERY_FILES);
    useSamples();
    Director::getInstance().runWithScene(Gallery::create());
    return true;
  }
};

// Shows each page in turn without a window and saves it under the page's name. The first failure
// ends the run with 1, and pictures already written stay.
int writePictures(const std::string& folder, int width, int height) {
  Driver driver(Driver::Renderer::offscreen);
  View::setInstance(View::open("", width, height));
  if (!View::getInstance() || !files::createFolder(folder)) return 1;
  useSamples();
  // Held here because the loop goes on using the gallery through this pointer.
  const RefPtr<Gallery> gallery(Gallery::create());
  Director::getInstance().runWithScene(gallery.get());
  const auto& pages = Page::all();
  for (size_t i = 0; i < pages.size(); ++i) {
    gallery->show(static_cast<int>(i));
    driver.run(0.6);
    // A page with a video is pictured only after the player has moved on, so that there is a frame
    // to see.
    if (const auto* video = driver.find<VideoPlayer>())
      driver.runUntil([video] { return video->getCurrentTime() > 1000; });
    // Downloading and blurring take real time.
    if (driver.find<AnyImageView>() || driver.find<SpriteBlur>()) driver.runUntil([] { return false; }, 1);
    const std::string path = folder + "/" + pages[i]->name + ".png";
    if (!driver.picture(path)) return 1;
    std::cout << path << std::endl;
  }
  return 0;
}

}  // namespace

int main(int argc, char** argv) {
  FLAGS_logtostderr = true;
  google::InitGoogleLogging(argv[0]);
  const std::vector<std::string> arguments(argv + 1, argv + argc);
  if (arguments.empty()) return GalleryApplication().run();
  // The option itself counts, so 2 arguments mean a folder alone and 4 a folder with both sizes. A
  // width without a height ends in the usage text.
  if (arguments[0] == "--pictures" && (arguments.size() == 2 || arguments.size() == 4)) {
    const bool sized = arguments.size() == 4;
    return writePictures(arguments[1], sized ? std::atoi(arguments[2].c_str()) : 1920,
                         sized ? std::atoi(arguments[3].c_str()) : 1080);
  }
  std::cerr << "Usage: gallery [--pictures FOLDER [WIDTH HEIGHT]]\n";
  return 2;
}
