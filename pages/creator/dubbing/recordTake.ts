import { voiceDeviceService } from '#voice/devices/voiceDeviceService.ts';

const formats = ['audio/webm;codecs=opus', 'audio/mp4', 'audio/ogg;codecs=opus'];
const mostBytes = 2 * 1024 ** 2;
/** Less is no more than a click. */
const leastBytes = 512;

export interface Take {
  stop(): void;
  /** Null for one that is too short, too long or broken off. */
  readonly recorded: Promise<Blob | null>;
}

/** Records the person until they stop, or the time is over. Raises without a microphone. */
export async function recordTake(milliseconds: number): Promise<Take> {
  const mimeType = formats.find(format => MediaRecorder.isTypeSupported(format));
  if (!mimeType) throw new Error('No format for recordings is known here.');
  const audio = { ...voiceDeviceService.getAudioCaptureConstraints(), channelCount: 1 };
  const stream = await navigator.mediaDevices.getUserMedia({ audio });
  const letGo = () => {
    for (const track of stream.getTracks()) track.stop();
  };
  try {
    const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 64_000 });
    const stop = () => {
      if (recorder.state !== 'inactive') recorder.stop();
    };
    const parts: Blob[] = [];
    let isWhole = true;
    const recorded = new Promise<Blob | null>(resolve => {
      recorder.ondataavailable = ({ data }) => {
        parts.push(data);
        if (parts.reduce((sum, { size }) => sum + size, 0) > mostBytes) stop();
      };
      const timer = setTimeout(stop, milliseconds);
      recorder.onstop = () => {
        clearTimeout(timer);
        letGo();
        const take = new Blob(parts, { type: recorder.mimeType || mimeType });
        resolve(isWhole && take.size >= leastBytes && take.size <= mostBytes ? take : null);
      };
      recorder.onerror = () => {
        isWhole = false;
        stop();
      };
    });
    recorder.start(1_000);
    return { stop, recorded };
  } catch (error) {
    letGo();
    throw error;
  }
}
