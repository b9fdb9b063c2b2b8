export type AskHost = (permission: string, details: object) => Promise<boolean>;

interface DesktopConstraints {
  mandatory?: { chromeMediaSource?: string; chromeMediaSourceId?: string; maxWidth?: number; maxHeight?: number };
}

const electronNames: Record<string, string> = {
  camera: 'media',
  microphone: 'media',
  'clipboard-write': 'clipboard-sanitized-write',
};

/** Chromium grants everything in this shell; what needs a permission in Electron asks the host first. */
export function guardPermissions(ask: AskHost) {
  const refuse = (): never => {
    throw new DOMException('Permission denied', 'NotAllowedError');
  };

  function replace<T extends object, K extends keyof T>(owner: T, name: K, make: (original: T[K]) => T[K]) {
    if (owner[name]) owner[name] = make(owner[name]);
  }

  /** Insecure pages lack some of these interfaces. */
  function guard(owner: string, name: string, permission: string) {
    const prototype = (globalThis as unknown as Record<string, { prototype: Record<string, Function> }>)[owner]
      ?.prototype;
    if (!prototype) return;
    replace(
      prototype,
      name,
      original =>
        async function (this: unknown, ...parameters: unknown[]) {
          if (!(await ask(permission, {}))) refuse();
          return Reflect.apply(original, this, parameters);
        },
    );
  }

  guard('Element', 'requestFullscreen', 'fullscreen');
  guard('Clipboard', 'writeText', 'clipboard-sanitized-write');
  guard('Clipboard', 'readText', 'clipboard-read');

  replace(Notification, 'requestPermission', () => async () => {
    return (await ask('notifications', {})) ? 'granted' : 'denied';
  });

  replace(
    Permissions.prototype,
    'query',
    original =>
      async function (this: Permissions, descriptor) {
        const status = await Reflect.apply(original, this, [descriptor]);
        const allowed = await ask('check', { permission: electronNames[descriptor.name] ?? descriptor.name });
        return Object.defineProperty(status, 'state', { value: allowed ? 'granted' : 'denied' });
      },
  );

  if (!globalThis.MediaDevices) return;
  const { getDisplayMedia } = MediaDevices.prototype;

  replace(
    MediaDevices.prototype,
    'getDisplayMedia',
    original =>
      async function (this: MediaDevices, options) {
        if (!(await ask('display-capture', { mediaTypes: ['video'] }))) refuse();
        return Reflect.apply(original, this, [options]);
      },
  );

  replace(
    MediaDevices.prototype,
    'getUserMedia',
    original =>
      async function (this: MediaDevices, options = {}) {
        const desktop = (options.video as DesktopConstraints | undefined)?.mandatory;
        const mediaTypes = (['video', 'audio'] as const).filter(kind => options[kind]);
        if (!(await ask('media', { mediaTypes }))) refuse();
        if (desktop?.chromeMediaSource !== 'desktop') return Reflect.apply(original, this, [options]);
        // Only Electron's own engine opens a source of the desktop by its id.
        const { chromeMediaSourceId = '', maxWidth, maxHeight } = desktop;
        const video = {
          displaySurface: chromeMediaSourceId.startsWith('window') ? 'window' : 'monitor',
          ...(maxWidth ? { width: { max: maxWidth } } : {}),
          ...(maxHeight ? { height: { max: maxHeight } } : {}),
        };
        return Reflect.apply(getDisplayMedia, this, [{ video, audio: Boolean(options.audio) }]);
      },
  );
}
