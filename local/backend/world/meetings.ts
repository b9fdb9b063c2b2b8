/*
 * Lists the meeting rooms of the demo world with what has happened in them, what is planned and
 * who is inside. All times count from the day the world is made. The three rooms belong to one
 * community and differ on purpose of show: one has people in it, one has a waiting room, and one
 * is a stage with a date ahead.
 */
import type { PersonName } from './people.ts';

interface PastMeeting {
  /**
   * Larger means longer ago, the opposite direction of inDays.
   */
  readonly daysAgo: number;
  readonly minutes: number;
  /** Whoever stands first held it. */
  readonly people: readonly PersonName[];
}

export interface MeetingRoomPlan {
  /** The community, called like its conversations. */
  readonly community: string;
  readonly title: string;
  readonly about: string;
  /**
   * “Open evening” is the only stage; the other rooms are meetings.
   */
  readonly mode: 'meeting' | 'stage';
  /** Where its people write. */
  readonly chat: string;
  readonly hasWaitingRoom?: boolean;
  /** The next one that is planned. */
  readonly inDays?: number;
  /**
   * Written with the latest first, such as 7, 14 and 21 days ago.
   */
  readonly past: readonly PastMeeting[];
  /** Who sits there whenever somebody looks in. */
  readonly now?: readonly PersonName[];
}

export const meetingRooms: readonly MeetingRoomPlan[] = [
  {
    community: 'repairCafe',
    title: 'Saturday planning',
    about: 'Who opens, who brings cake, what waits on the bench',
    mode: 'meeting',
    chat: 'on-the-bench',
    past: [
      { daysAgo: 7, minutes: 48, people: ['deniz', 'elif', 'jonas', 'lena', 'oskar'] },
      { daysAgo: 14, minutes: 63, people: ['deniz', 'elif', 'lena', 'noor'] },
      { daysAgo: 21, minutes: 35, people: ['jonas', 'elif', 'mira', 'samir'] },
    ],
    now: ['jonas', 'sofia', 'samir'],
  },
  {
    community: 'repairCafe',
    title: 'Ask a repairer',
    about: 'Hold it up to the camera and we’ll have a look',
    mode: 'meeting',
    chat: 'spare-parts',
    hasWaitingRoom: true,
    past: [{ daysAgo: 4, minutes: 52, people: ['oskar', 'elif', 'sofia'] }],
  },
  {
    community: 'repairCafe',
    title: 'Open evening',
    about: 'One repair from start to end, with time for questions',
    mode: 'stage',
    chat: 'on-the-bench',
    inDays: 5,
    past: [{ daysAgo: 30, minutes: 88, people: ['mira', 'deniz', 'elif', 'oskar', 'noor', 'sofia', 'samir'] }],
  },
];
