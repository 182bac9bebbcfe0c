#include <benchmark/benchmark.h>

#include <opencv2/core.hpp>
#include <opencv2/imgproc.hpp>

#include "utils/imaging/stack_blur.h"

// Blurs a 1920 x 1080 image. Two box blurs of size radius + 1 have the same triangle weights as our kernel. Our time
// should not depend on the radius, and should be at most 1.5 times theirs.
namespace {

cv::Mat MakeImage() {
  cv::Mat image(1080, 1920, CV_8UC4);
  cv::randu(image, cv::Scalar(0, 0, 0, 255), cv::Scalar::all(256));
  return image;
}

void BlurWithStackBlur(benchmark::State& state) {
  cv::Mat image = MakeImage();
  for (auto _ : state) {
    velmo_common::utils::StackBlurRgba(image.data, image.cols, image.rows, state.range(0));
    benchmark::ClobberMemory();
  }
}
BENCHMARK(BlurWithStackBlur)->Arg(5)->Arg(25)->Arg(49)->Unit(benchmark::kMillisecond);

void BlurWithTwoOpenCvPasses(benchmark::State& state) {
  cv::setNumThreads(1);
  cv::Mat image = MakeImage(), between = image.clone();
  const cv::Size box(state.range(0) + 1, state.range(0) + 1);
  for (auto _ : state) {
    cv::blur(image, between, box, {-1, -1}, cv::BORDER_REPLICATE);
    cv::blur(between, image, box, {-1, -1}, cv::BORDER_REPLICATE);
  }
}
BENCHMARK(BlurWithTwoOpenCvPasses)->Arg(5)->Arg(25)->Arg(49)->Unit(benchmark::kMillisecond);

}  // namespace
