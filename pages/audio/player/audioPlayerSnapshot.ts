import type { AudioItemType } from '../catalogue/audioRecords.ts';

/** What can be listened to: an episode, or a station that is on the air. */
export interface AudioPlayerItem {
  readonly type: AudioItemType;
  readonly id: string;
  readonly title: string;
  readonly communityId: string;
  readonly communityName: string;
  readonly coverUrl: string | null;
  readonly audioUrl: string | null;
  /** In `podcast-audio`; it goes before the address. */
  readonly audioStoragePath: string | null;
  /** 0 for a station, and where nobody knows. */
  readonly durationSeconds: number;
}

/** Why nothing is heard. */
export type AudioProblem =
  /** There is no recording, or none that this person may load. */
  | 'unavailable'
  | 'unplayable'
  | 'notOnAir'
  /** Others hear it; this person may not. */
  | 'refused'
  | 'blocked'
  /** The connection to a station is gone and doesn't come back by itself. */
  | 'lost'
  | 'broadcastOver'
  | 'broadcastCancelled'
  /** Its hosts have taken the person out of the audience. */
  | 'removed';

export interface AudioPlayerSnapshot {
  readonly item: AudioPlayerItem | null;
  /** The episodes around it, itself among them. */
  readonly queue: readonly AudioPlayerItem[];
  /** "waiting" while the person is in a room or watches a stream: it goes on by itself. */
  readonly status: 'idle' | 'loading' | 'playing' | 'paused' | 'waiting' | 'reconnecting' | 'ended' | 'failed';
  readonly problem: AudioProblem | null;
  /** In seconds, as the duration, which is 0 for a station. */
  readonly position: number;
  readonly duration: number;
  /** Where the person had stopped the last time, until they go elsewhere. */
  readonly resumedFrom: number | null;
  /** How far they are couldn't be learnt or stored. */
  readonly progressProblem: 'load' | 'save' | null;
  /** From 0 to 1. */
  readonly volume: number;
  readonly muted: boolean;
  /** Of episodes. A station has no other speed than its own. */
  readonly rate: number;
}

export const idleAudio: AudioPlayerSnapshot = {
  item: null,
  queue: [],
  status: 'idle',
  problem: null,
  position: 0,
  duration: 0,
  resumedFrom: null,
  progressProblem: null,
  volume: 0.72,
  muted: false,
  rate: 1,
};

export const isSameAudio = (
  one: Pick<AudioPlayerItem, 'type' | 'id'> | null,
  other: Pick<AudioPlayerItem, 'type' | 'id'>,
): boolean => one?.id === other.id && one.type === other.type;

/** Whether there is sound, or will be without anybody doing anything. */
export const isSounding = ({ status }: Pick<AudioPlayerSnapshot, 'status'>): boolean =>
  ['loading', 'playing', 'waiting', 'reconnecting'].includes(status);

/** In seconds: whoever is further in an episode goes back to its beginning before they go to the one before. */
export const restartAfter = 5;
