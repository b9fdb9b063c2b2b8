const missing = ['OverconstrainedError', 'NotFoundError'];

/**
 * Chromium opens the system's own microphone or camera where a page only prefers another one. So the preferred one is
 * demanded, and where it isn't there, the page gets what there is.
 */
export function obeyDeviceChoice(media: Pick<MediaDevices, 'getUserMedia'> | undefined): void {
  if (!media) return;
  const { getUserMedia: open } = media;
  media.getUserMedia = async function (wish = {}) {
    try {
      return await open.call(this, { ...wish, audio: demand(wish.audio), video: demand(wish.video) });
    } catch (error) {
      if (!missing.includes((error as Error).name)) throw error;
      return open.call(this, wish);
    }
  };
}

function demand(wish: boolean | MediaTrackConstraints = false) {
  if (typeof wish !== 'object') return wish;
  const { deviceId } = wish;
  const preferred = typeof deviceId === 'object' && 'ideal' in deviceId ? deviceId.ideal : deviceId;
  return typeof preferred === 'string' && preferred !== 'default' ? { ...wish, deviceId: { exact: preferred } } : wish;
}
