import type { ReadableStore } from '#core/state/store.ts';
import { keysOf } from '#core/values/keysOf.ts';
import { voiceDeviceService } from '../../devices/voiceDeviceService.ts';
import type { VoiceSessionSnapshot } from '../../session/voiceSnapshot.ts';
import { voiceText } from '../../session/voiceText.ts';
import { measureCall } from '../../statistics/measureCall.ts';
import { mediaDiagnosticsStore } from '../../statistics/mediaDiagnostics.ts';
import { type CallDevice, dmCallService } from './dmCallService.ts';
import { summarizeSamples } from './summarizeSamples.ts';
import { tellInTurn } from './tellInTurn.ts';

/** A connection that changes all the time is told of now and then. */
const restMs = 30_000;

/** What the room says when a device of the person has let them down. */
const troubles = {
  microphone: 'device.microphoneUnavailable',
  speaker: 'device.outputUnavailable',
  camera: 'device.cameraUnavailable',
} as const satisfies Record<CallDevice, string>;

/**
 * Tells how well a call gets across, and what becomes of the person's devices meanwhile. `findCall` answers with the call in
 * whose room they are.
 */
export function reportCall(session: ReadableStore<VoiceSessionSnapshot>, findCall: () => string | undefined) {
  let told = { call: '', quality: '', at: 0 };
  function findNews() {
    const call = findCall();
    const { connectionQuality: quality } = session.getSnapshot();
    const isTold = told.call === call && (told.quality === quality || Date.now() < told.at + restMs);
    if (!call || quality === 'unknown' || isTold) return undefined;
    told = { call, quality, at: Date.now() };
    return { call, quality };
  }
  const tellQuality = tellInTurn(findNews, async ({ call, quality }) => {
    const samples = await measureCall();
    const { reconnectCount } = mediaDiagnosticsStore.getSnapshot().lifecycle;
    await dmCallService.recordQuality(call, { quality, reconnectCount, ...summarizeSamples(samples) });
  });

  let { error: lastError } = session.getSnapshot();
  function tellTrouble(): void {
    const { error } = session.getSnapshot();
    const isNew = error !== lastError;
    lastError = error;
    const call = findCall();
    const device = keysOf(troubles).find(one => voiceText(troubles[one]) === error);
    if (isNew && call && device) void dmCallService.recordDeviceEvent(call, device, 'unavailable');
  }

  let chosen = voiceDeviceService.getSnapshot();
  const stopDevices = voiceDeviceService.subscribePreferences(now => {
    const before = chosen;
    chosen = now;
    const call = findCall();
    if (!call) return;
    if (now.selectedInputId !== before.selectedInputId)
      void dmCallService.recordDeviceEvent(call, 'microphone', 'changed');
    if (now.selectedOutputId !== before.selectedOutputId)
      void dmCallService.recordDeviceEvent(call, 'speaker', 'changed');
  });
  void tellQuality();
  const stopFollowing = session.subscribe(() => {
    void tellQuality();
    tellTrouble();
  });
  return () => {
    stopFollowing();
    stopDevices();
  };
}
