// Writes what the computer plays to its standard output until it is ended: 16,000 mono samples a second, 16 bits each.
// The system offers it from macOS 14.2 on, once the person has allowed it; until then it gives silence.
#import <AVFoundation/AVFoundation.h>
#import <CoreAudio/AudioHardwareTapping.h>
#import <CoreAudio/CATapDescription.h>
#import <CoreAudio/CoreAudio.h>

static const double SAMPLE_RATE = 16000;

// Not `require`, nor `check`: the system's headers define these as macros.
static void expectSuccess(OSStatus status, const char *step) {
  if (status == noErr) return;
  fprintf(stderr, "%s failed (%d)\n", step, (int)status);
  exit(EXIT_FAILURE);
}

API_AVAILABLE(macos(14.2))
static AVAudioFormat *formatOf(AudioObjectID tap) {
  AudioObjectPropertyAddress address = {kAudioTapPropertyFormat, kAudioObjectPropertyScopeGlobal, kAudioObjectPropertyElementMain};
  AudioStreamBasicDescription format;
  UInt32 size = sizeof(format);
  expectSuccess(AudioObjectGetPropertyData(tap, &address, 0, NULL, &size, &format), "Reading the format of the sound");
  return [[AVAudioFormat alloc] initWithStreamDescription:&format];
}

// A tap is heard through a device that has nothing else. Both are private: they end with this program.
API_AVAILABLE(macos(14.2))
static AudioObjectID createDevice(CATapDescription *tap) {
  NSDictionary *description = @{
    @kAudioAggregateDeviceNameKey : @"System audio",
    @kAudioAggregateDeviceUIDKey : NSUUID.UUID.UUIDString,
    @kAudioAggregateDeviceIsPrivateKey : @YES,
    @kAudioAggregateDeviceTapListKey : @[ @{
      @kAudioSubTapUIDKey : tap.UUID.UUIDString,
      @kAudioSubTapDriftCompensationKey : @YES,
    } ],
  };
  AudioObjectID device = kAudioObjectUnknown;
  expectSuccess(AudioHardwareCreateAggregateDevice((__bridge CFDictionaryRef)description, &device), "Opening the sound");
  return device;
}

static void writeSamples(AVAudioConverter *converter, AVAudioPCMBuffer *heard) {
  AVAudioFrameCount capacity = (AVAudioFrameCount)(heard.frameLength * SAMPLE_RATE / heard.format.sampleRate) + 64;
  AVAudioPCMBuffer *samples = [[AVAudioPCMBuffer alloc] initWithPCMFormat:converter.outputFormat frameCapacity:capacity];
  __block BOOL isGiven = NO;
  [converter convertToBuffer:samples
                       error:nil
          withInputFromBlock:^AVAudioBuffer *(AVAudioPacketCount packets, AVAudioConverterInputStatus *status) {
            *status = isGiven ? AVAudioConverterInputStatus_NoDataNow : AVAudioConverterInputStatus_HaveData;
            AVAudioPCMBuffer *next = isGiven ? nil : heard;
            isGiven = YES;
            return next;
          }];
  fwrite(samples.int16ChannelData[0], sizeof(int16_t), samples.frameLength, stdout);
  fflush(stdout);
}

API_AVAILABLE(macos(14.2))
static void capture(void) {
  CATapDescription *everything = [[CATapDescription alloc] initMonoGlobalTapButExcludeProcesses:@[]];
  everything.privateTap = YES;
  AudioObjectID tap = kAudioObjectUnknown;
  expectSuccess(AudioHardwareCreateProcessTap(everything, &tap), "Listening to the computer");

  AVAudioFormat *heardFormat = formatOf(tap);
  AVAudioFormat *wantedFormat = [[AVAudioFormat alloc] initWithCommonFormat:AVAudioPCMFormatInt16
                                                                sampleRate:SAMPLE_RATE
                                                                  channels:1
                                                               interleaved:YES];
  AVAudioConverter *converter = [[AVAudioConverter alloc] initFromFormat:heardFormat toFormat:wantedFormat];

  AudioObjectID device = createDevice(everything);
  AudioDeviceIOProcID listener = NULL;
  dispatch_queue_t queue = dispatch_queue_create("system-audio", DISPATCH_QUEUE_SERIAL);
  AudioDeviceIOBlock listen = ^(const AudioTimeStamp *now, const AudioBufferList *input, const AudioTimeStamp *inputTime,
                                AudioBufferList *output, const AudioTimeStamp *outputTime) {
    @autoreleasepool {
      AVAudioPCMBuffer *heard = [[AVAudioPCMBuffer alloc] initWithPCMFormat:heardFormat
                                                          bufferListNoCopy:input
                                                               deallocator:nil];
      if (heard.frameLength > 0) writeSamples(converter, heard);
    }
  };
  expectSuccess(AudioDeviceCreateIOProcIDWithBlock(&listener, device, queue, listen), "Hearing the sound");
  expectSuccess(AudioDeviceStart(device, listener), "Starting the sound");
}

int main(void) {
  @autoreleasepool {
    if (@available(macOS 14.2, *)) capture();
    else {
      fprintf(stderr, "System audio needs macOS 14.2 or later\n");
      return EXIT_FAILURE;
    }
  }
  dispatch_main();
}
