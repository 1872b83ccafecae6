// Gives the keyboard back to the application that was in front before ours, so that dictated text lands there.
// Usage: activate-previous-app OUR_PROCESS_ID. Ends with 0 when that application has come to the front.
#import <AppKit/AppKit.h>

static const NSTimeInterval LONGEST_WAIT_S = 1.0;
static const NSTimeInterval LOOK_AGAIN_S = 0.02;

/// The system lists windows from front to back. Ours and what floats above all windows are skipped.
static NSRunningApplication *previousApplication(pid_t ours) {
  CGWindowListOption shown = kCGWindowListOptionOnScreenOnly | kCGWindowListExcludeDesktopElements;
  NSArray<NSDictionary *> *windows = CFBridgingRelease(CGWindowListCopyWindowInfo(shown, kCGNullWindowID));
  for (NSDictionary *window in windows) {
    pid_t owner = [window[(__bridge id)kCGWindowOwnerPID] intValue];
    if (owner == ours || [window[(__bridge id)kCGWindowLayer] intValue] != 0) continue;
    NSRunningApplication *application = [NSRunningApplication runningApplicationWithProcessIdentifier:owner];
    if (application.activationPolicy == NSApplicationActivationPolicyRegular) return application;
  }
  return nil;
}

int main(int count, const char *values[]) {
  @autoreleasepool {
    pid_t ours = count == 2 ? atoi(values[1]) : 0;
    if (ours <= 0) return 2;
    NSRunningApplication *application = previousApplication(ours);
    if (![application activateWithOptions:NSApplicationActivateAllWindows]) return 1;
    NSDate *end = [NSDate dateWithTimeIntervalSinceNow:LONGEST_WAIT_S];
    while (!application.isActive && end.timeIntervalSinceNow > 0) {
      // What the system says of an application changes only while the run loop runs.
      [NSRunLoop.currentRunLoop runUntilDate:[NSDate dateWithTimeIntervalSinceNow:LOOK_AGAIN_S]];
      [NSThread sleepForTimeInterval:LOOK_AGAIN_S];
    }
    return application.isActive ? 0 : 1;
  }
}
