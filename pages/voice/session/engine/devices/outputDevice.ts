import type { Room } from 'livekit-client';
import { createTaskQueues } from '#core/state/taskQueues.ts';
import { voiceText } from '../../voiceText.ts';
import type { VoiceState } from '../state.ts';

const unavailable = 'VOICE_OUTPUT_UNAVAILABLE';

interface Needs {
  readonly state: VoiceState;
  readonly devices: { getSnapshot(): { readonly selectedOutputId: string }; supportsOutputSelection(): boolean };
}

/** Plays the others where the person has chosen to hear them. Answers the function that does so. */
export function createOutputDevice({ state, devices }: Needs): (room: Room) => Promise<void> {
  const enqueue = createTaskQueues();
  /** By room: a new one begins with the default of the system. */
  const applied = new WeakMap<Room, string>();

  async function change(room: Room, deviceId: string): Promise<boolean> {
    if (!devices.supportsOutputSelection()) return deviceId === 'default';
    const isExact = deviceId !== 'default';
    return room.switchActiveDevice('audiooutput', deviceId, isExact).catch(() => false);
  }

  async function apply(room: Room) {
    const { selectedOutputId: wanted } = devices.getSnapshot();
    const isWanted = () => state.room === room && devices.getSnapshot().selectedOutputId === wanted;
    if (!isWanted()) return;
    const isDone = (applied.get(room) ?? 'default') === wanted || (await change(room, wanted));
    if (isDone) applied.set(room, wanted);
    if (!isWanted()) return;
    if (isDone) return state.clearError(unavailable);
    state.counts.deviceErrors++;
    if (await change(room, 'default')) applied.set(room, 'default');
    // Not being heard is worse, and is said first.
    if (!isWanted() || state.getSnapshot().errorCode === 'VOICE_PERMISSION_DENIED') return;
    state.publish({ errorCode: unavailable, error: voiceText('device.outputUnavailable') });
  }
  return room => enqueue('output', () => apply(room));
}
