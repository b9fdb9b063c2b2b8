import type { DeviceRuntime } from './voiceDeviceService.ts';

/**
 * Looks again whenever a device comes or goes, or somebody allows or forbids the microphone or the camera, as long as
 * there are subscriptions. Wraps the end of each.
 */
export function createDeviceWatch(
  { media, permissions }: Pick<DeviceRuntime, 'media' | 'permissions'>,
  name: 'microphone' | 'camera',
  look: () => void,
) {
  let subscriptions = 0;
  let watch: AbortController | undefined;

  async function start({ signal }: AbortController): Promise<void> {
    media?.addEventListener('devicechange', look, { signal });
    const status = await permissions?.query({ name: name as PermissionName }).catch(() => undefined);
    status?.addEventListener('change', look, { signal });
  }

  return (stop: () => void) => {
    if (subscriptions === 0) {
      watch = new AbortController();
      void start(watch);
    }
    subscriptions += 1;
    return () => {
      stop();
      subscriptions -= 1;
      if (subscriptions === 0) watch?.abort();
    };
  };
}
