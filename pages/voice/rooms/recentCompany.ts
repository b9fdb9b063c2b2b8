import { kept } from '#shell/kernel/kept.ts';
import { voiceSession } from '../session/voiceSession.ts';
import { followOwnRoom } from './followOwnRoom.ts';

const recentMs = 120_000;

/** With whom the person has just talked, in a room or a call. */
export const recentCompany = kept('recentCompany', ({ use }) => {
  const lastSeen = new Map<string, number>();
  return {
    includes: (userId: string): boolean => Date.now() - (lastSeen.get(userId) ?? 0) < recentMs,
    start: () =>
      followOwnRoom(use(voiceSession), (_, before) => {
        for (const { identity } of before?.participants ?? []) lastSeen.set(identity, Date.now());
      }),
  };
});
