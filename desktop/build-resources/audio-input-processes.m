// Prints which applications hold an audio input right now, as a JSON list of bundleId, name and path.
// The system tells it from macOS 14.2 on; before, the list is empty.
#import <AppKit/AppKit.h>
#import <CoreAudio/CoreAudio.h>
#import <libproc.h>

static AudioObjectPropertyAddress property(AudioObjectPropertySelector selector) {
  return (AudioObjectPropertyAddress){selector, kAudioObjectPropertyScopeGlobal, kAudioObjectPropertyElementMain};
}

static UInt32 numberOf(AudioObjectID object, AudioObjectPropertySelector selector) {
  AudioObjectPropertyAddress address = property(selector);
  UInt32 value = 0;
  UInt32 size = sizeof(value);
  return AudioObjectGetPropertyData(object, &address, 0, NULL, &size, &value) == noErr ? value : 0;
}

API_AVAILABLE(macos(14.2))
static NSString *bundleIdOf(AudioObjectID process) {
  AudioObjectPropertyAddress address = property(kAudioProcessPropertyBundleID);
  CFStringRef value = NULL;
  UInt32 size = sizeof(value);
  if (AudioObjectGetPropertyData(process, &address, 0, NULL, &size, &value) != noErr || !value) return nil;
  NSString *bundleId = CFBridgingRelease(value);
  return bundleId.length > 0 ? bundleId : nil;
}

static NSString *pathOf(pid_t process) {
  char path[PROC_PIDPATHINFO_MAXSIZE];
  int length = proc_pidpath(process, path, sizeof(path));
  return length > 0 ? [NSFileManager.defaultManager stringWithFileSystemRepresentation:path length:length] : nil;
}

API_AVAILABLE(macos(14.2))
static NSData *audioProcesses(void) {
  AudioObjectPropertyAddress address = property(kAudioHardwarePropertyProcessObjectList);
  UInt32 size = 0;
  if (AudioObjectGetPropertyDataSize(kAudioObjectSystemObject, &address, 0, NULL, &size) != noErr) return nil;
  NSMutableData *processes = [NSMutableData dataWithLength:size];
  OSStatus status = AudioObjectGetPropertyData(kAudioObjectSystemObject, &address, 0, NULL, &size, processes.mutableBytes);
  if (status != noErr) return nil;
  processes.length = size; // one may have ended in between
  return processes;
}

/// Browsers and call programs listen through helpers, each an application inside the one that people know.
static NSBundle *applicationAt(NSString *path) {
  NSUInteger end = [path rangeOfString:@".app/"].location;
  return path && end != NSNotFound ? [NSBundle bundleWithPath:[path substringToIndex:end + 4]] : nil;
}

static NSString *nameOf(NSBundle *application) {
  NSString *name = [NSFileManager.defaultManager displayNameAtPath:application.bundlePath];
  return [name hasSuffix:@".app"] ? name.stringByDeletingPathExtension : name;
}

API_AVAILABLE(macos(14.2))
static NSArray<NSDictionary *> *inputHolders(void) {
  NSMutableArray<NSDictionary *> *holders = [NSMutableArray array];
  NSData *processes = audioProcesses();
  const AudioObjectID *objects = processes.bytes;
  for (NSUInteger index = 0; index < processes.length / sizeof(AudioObjectID); index++) {
    if (!numberOf(objects[index], kAudioProcessPropertyIsRunningInput)) continue;
    pid_t process = (pid_t)numberOf(objects[index], kAudioProcessPropertyPID);
    NSString *path = pathOf(process);
    NSBundle *application = applicationAt(path);
    NSString *name = application
      ? nameOf(application)
      : [NSRunningApplication runningApplicationWithProcessIdentifier:process].localizedName;
    [holders addObject:@{
      @"bundleId" : application.bundleIdentifier ?: bundleIdOf(objects[index]) ?: NSNull.null,
      @"name" : name ?: path.lastPathComponent ?: NSNull.null,
      @"path" : path ?: NSNull.null,
    }];
  }
  return holders;
}

int main(void) {
  @autoreleasepool {
    NSArray *holders = @[];
    if (@available(macOS 14.2, *)) holders = inputHolders();
    NSData *json = [NSJSONSerialization dataWithJSONObject:holders options:0 error:nil];
    [NSFileHandle.fileHandleWithStandardOutput writeData:json];
    return 0;
  }
}
