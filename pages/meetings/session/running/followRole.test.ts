import { expect, test, vi } from 'vitest';
import { createRoleFollowing } from './followRole.ts';

test('whoever is moved to the audience is muted, also if they had only just come in', () => {
  const state = { participants: [] as object[] };
  const setMuted = vi.fn();
  const follow = createRoleFollowing({
    state: { getSnapshot: () => state, ticket: () => () => false } as never,
    voice: { getSnapshot: () => ({ muted: false }), service: { setMuted } } as never,
  });
  const read = (role: string) => follow([{ participantId: '1', identity: 'ada', role }] as never);
  read('speaker');
  state.participants = [{ isLocal: true, identity: 'ada' }];
  read('viewer');
  expect(setMuted).toHaveBeenCalledWith(true);
});
