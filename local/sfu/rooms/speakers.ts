import { TrackSource } from '@livekit/protocol';
import type { Participant } from './participant.ts';

/** Above the quietest level, of 127. */
const audible = 72;
/** How many times somebody may pause before they count as silent. */
const patience = 2;
const noticeable = 0.05;

interface Speaker {
  sid: string;
  level: number;
  active: boolean;
}

/** Notices who speaks. The sound of a shared screen makes nobody a speaker. */
export function createSpeakers() {
  const speaking = new Map<string, { level: number; pauses: number }>();
  return {
    isSpeaking: ({ info }: Participant): boolean => speaking.has(info.sid),
    /** Answers what has changed since the last time. */
    listen(participants: readonly Participant[]): Speaker[] {
      const changes: Speaker[] = [];
      const present = new Set(participants.map(({ info }) => info.sid));
      for (const participant of participants) {
        const { sid } = participant.info;
        const loudness = measure(participant);
        const known = speaking.get(sid);
        if (loudness > audible) {
          const level = 10 ** ((loudness - 127) / 20);
          if (!known || Math.abs(known.level - level) > noticeable) changes.push({ sid, level, active: true });
          speaking.set(sid, { level, pauses: 0 });
        } else if (known && ++known.pauses > patience) present.delete(sid);
      }
      for (const sid of speaking.keys()) {
        if (present.has(sid)) continue;
        speaking.delete(sid);
        changes.push({ sid, level: 0, active: false });
      }
      return changes;
    },
  };
}

function measure({ publications }: Participant): number {
  const microphones = [...publications.tracks.values()].filter(({ info }) => info.source === TrackSource.MICROPHONE);
  return Math.max(0, ...microphones.map(({ media }) => media?.takeLoudness() ?? 0));
}
