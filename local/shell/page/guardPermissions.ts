export type AskHost = (permission: string, details: object) => Promise<boolean>;

type Methods = Record<string, ((...parameters: unknown[]) => unknown) | undefined>;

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
  async function demand(permission: string, details = {}) {
    if (!(await ask(permission, details))) throw new DOMException('Permission denied', 'NotAllowedError');
  }

  /** Insecure pages lack some of these interfaces. */
  function guard(owner: { prototype: object } | undefined, method: string, permission: string, details = {}) {
    const methods = owner?.prototype as Methods | undefined;
    const original = methods?.[method];
    if (!methods || !original) return;
    methods[method] = async function (this: unknown, ...parameters: unknown[]) {
      await demand(permission, details);
      return Reflect.apply(original, this, parameters);
    };
  }

  guard(globalThis.Element, 'requestFullscreen', 'fullscreen');
  guard(globalThis.Clipboard, 'writeText', 'clipboard-sanitized-write');
  guard(globalThis.Clipboard, 'readText', 'clipboard-read');

  if (globalThis.Notification) {
    Notification.requestPermission = async () => ((await ask('notifications', {})) ? 'granted' : 'denied');
  }

  const { query } = Permissions.prototype;
  Permissions.prototype.query = async function (descriptor) {
    const status = await Reflect.apply(query, this, [descriptor]);
    const allowed = await ask('check', { permission: electronNames[descriptor.name] ?? descriptor.name });
    return Object.defineProperty(status, 'state', { value: allowed ? 'granted' : 'denied' });
  };

  if (!globalThis.MediaDevices) return;
  const { getDisplayMedia, getUserMedia } = MediaDevices.prototype;
  guard(globalThis.MediaDevices, 'getDisplayMedia', 'display-capture', { mediaTypes: ['video'] });
  MediaDevices.prototype.getUserMedia = async function (options = {}) {
    await demand('media', { mediaTypes: (['video', 'audio'] as const).filter(kind => options[kind]) });
    const desktop = (options.video as DesktopConstraints | undefined)?.mandatory;
    if (desktop?.chromeMediaSource !== 'desktop') return Reflect.apply(getUserMedia, this, [options]);
    // Only Electron's own engine opens a source of the desktop by its id.
    const { chromeMediaSourceId = '', maxWidth, maxHeight } = desktop;
    const video = {
      displaySurface: chromeMediaSourceId.startsWith('window') ? 'window' : 'monitor',
      ...(maxWidth ? { width: { max: maxWidth } } : {}),
      ...(maxHeight ? { height: { max: maxHeight } } : {}),
    };
    return Reflect.apply(getDisplayMedia, this, [{ video, audio: Boolean(options.audio) }]);
  };
}
