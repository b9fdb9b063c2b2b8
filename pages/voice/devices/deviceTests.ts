import { createTickets } from '#core/state/tickets.ts';
import { type DeviceSentence, deviceSentences } from './deviceSentences.ts';
import { readProcessing } from './readProcessing.ts';
import type { DeviceRuntime } from './voiceDeviceService.ts';
import type { VoiceDeviceState } from './voiceDeviceState.ts';

/** Whoever is heard for so long has a working microphone. */
const heardMs = 200;

const silent = { microphoneTestActive: false, microphoneTestProcessing: null, microphoneLevel: 0 } as const;

/** Tries out the microphone and the speaker, on this machine alone. */
export function createDeviceTests(
  { media, followLevel, playTestTone, canRouteSound }: DeviceRuntime,
  getState: () => VoiceDeviceState,
  patch: (change: Partial<VoiceDeviceState>) => void,
) {
  const tickets = createTickets();
  let endCapture: (() => void) | undefined;
  let tone: AbortController | undefined;

  const fail = (error: DeviceSentence, errorKind: VoiceDeviceState['errorKind']) => patch({ error, errorKind });

  function stopMicrophone(): void {
    tickets.take('microphone');
    endCapture?.();
    endCapture = undefined;
    if (getState().microphoneTestActive) patch(silent);
  }

  function listen(stream: MediaStream): () => void {
    let heardSince: number | undefined;
    const stopMeter = followLevel(stream, level => {
      const { inputSensitivity, microphoneTestPassed } = getState();
      heardSince = level >= inputSensitivity ? (heardSince ?? performance.now()) : undefined;
      const isHeard = heardSince !== undefined && performance.now() - heardSince >= heardMs;
      patch({ microphoneLevel: level, microphoneTestPassed: microphoneTestPassed || isHeard });
    });
    // Whoever closes their window into the tray has left the test too.
    const leave = () => document.hidden && stopMicrophone();
    globalThis.document?.addEventListener('visibilitychange', leave);
    return () => {
      globalThis.document?.removeEventListener('visibilitychange', leave);
      stopMeter();
      for (const track of stream.getTracks()) track.stop();
    };
  }

  return {
    async startMicrophone(constraints: MediaTrackConstraints): Promise<void> {
      stopMicrophone();
      if (!media?.getUserMedia) return fail(deviceSentences.testInputUnavailable, 'unsupported');
      const isCurrent = tickets.take('microphone');
      patch({
        microphoneTestActive: true,
        microphoneTestAttempted: true,
        microphoneTestPassed: false,
        error: null,
        errorKind: null,
      });
      try {
        const stream = await media.getUserMedia({ audio: constraints });
        const [track] = stream.getAudioTracks();
        if (!isCurrent()) return void track?.stop();
        endCapture = listen(stream);
        track?.addEventListener('ended', () => isCurrent() && stopMicrophone());
        patch({ microphoneTestProcessing: readProcessing(track) });
      } catch (error) {
        if (!isCurrent()) return;
        patch(silent);
        fail(...explainCapture(error));
      }
    },

    stopMicrophone,

    async playTone(): Promise<void> {
      const { selectedOutputId } = getState();
      if (!globalThis.AudioContext) return fail(deviceSentences.testOutputUnavailable, 'unsupported');
      if (selectedOutputId !== 'default' && !canRouteSound())
        return fail(deviceSentences.testOutputRouting, 'output-routing');
      tone?.abort();
      const own = new AbortController();
      tone = own;
      patch({ outputTestActive: true, error: null, errorKind: null });
      try {
        await playTestTone(selectedOutputId, own.signal);
      } catch {
        if (tone === own) fail(deviceSentences.testOutputFailed, 'failed');
      }
      if (tone === own) patch({ outputTestActive: false });
    },

    stopTone: (): void => tone?.abort(),
  };
}

/** Why no microphone could be opened, by the names that browsers give their refusals. */
export function explainCapture(error: unknown): [DeviceSentence, VoiceDeviceState['errorKind']] {
  switch (error instanceof Error && error.name) {
    case 'NotAllowedError':
    case 'SecurityError':
      return [deviceSentences.devicePermissionDenied, 'permission'];
    case 'NotFoundError':
    case 'OverconstrainedError':
      return [deviceSentences.inputUnavailable, 'unavailable'];
    case 'NotReadableError':
    case 'AbortError':
      return [deviceSentences.inputBusy, 'busy'];
    default:
      return [deviceSentences.testInputFailed, 'failed'];
  }
}
