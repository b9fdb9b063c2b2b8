import type { RuntimeInfo } from '#contract/bridge.ts';
import { bridge } from '../bridge/bridge.ts';

export interface RuntimeDescriptor {
  runtime: RuntimeInfo['runtime'] | 'browser';
  runtimeLabel: string;
  platform: 'windows' | 'linux' | 'macos' | 'unknown';
  platformLabel: string;
  /** As the host reported it. */
  rawPlatform: string;
  versions: Partial<RuntimeInfo['versions']>;
}

const platforms = {
  win32: { platform: 'windows', platformLabel: 'Windows' },
  linux: { platform: 'linux', platformLabel: 'Linux' },
  darwin: { platform: 'macos', platformLabel: 'macOS' },
} as const;

const unknownPlatform = { platform: 'unknown', platformLabel: 'Unknown platform' } as const;

/** What the page runs in, in words for lists of devices and sign-ins. */
export const desktopRuntimeInfo = {
  getInfo(): RuntimeDescriptor {
    const info = bridge()?.getRuntimeInfo?.();
    if (!info) {
      const browser = { runtime: 'browser', runtimeLabel: 'Browser fallback', rawPlatform: 'browser' } as const;
      return { ...browser, ...unknownPlatform, versions: {} };
    }
    const { runtime, platform, versions } = info;
    const known = Object.hasOwn(platforms, platform) ? platforms[platform as keyof typeof platforms] : unknownPlatform;
    return { runtime, runtimeLabel: 'Corvela Desktop', ...known, rawPlatform: platform, versions };
  },
  isDesktopRuntime: (): boolean => bridge()?.getRuntimeInfo?.().runtime === 'desktop',
};
