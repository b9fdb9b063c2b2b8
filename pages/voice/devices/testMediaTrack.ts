/** Pretends to be what a microphone, a camera or a screen delivers. `end()` is what happens when it is unplugged. */
export class TestMediaTrack extends EventTarget {
  static count = 0;
  readonly id = `media-${++TestMediaTrack.count}`;
  readyState: 'live' | 'ended' = 'live';
  enabled = true;
  contentHint = '';
  settings: MediaTrackSettings = { channelCount: 1, sampleRate: 48_000, width: 1280, height: 720, frameRate: 30 };
  readonly kind: 'audio' | 'video';
  constructor(kind: 'audio' | 'video') {
    super();
    this.kind = kind;
  }
  getSettings = () => this.settings;
  getCapabilities = () => ({});
  getConstraints = () => ({});
  applyConstraints = async () => {};
  stop() {
    this.readyState = 'ended';
  }
  end() {
    this.stop();
    this.dispatchEvent(new Event('ended'));
  }
}
