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

test('a screen that a host forbids isn’t shown any longer, though its person goes on speaking', () => {
  const service = { setMuted: vi.fn(), stopScreenShare: vi.fn() };
  const follow = createRoleFollowing({
    state: { getSnapshot: () => ({ participants: [{ isLocal: true, identity: 'ada' }] }), ticket: () => () => false },
    voice: { getSnapshot: () => ({ muted: false, screenSharing: true }), service },
  } as never);
  const read = (screenShareAllowed: boolean) =>
    follow([{ participantId: '1', identity: 'ada', role: 'speaker', screenShareAllowed }] as never);
  read(true);
  read(false);
  expect(service.stopScreenShare).toHaveBeenCalledOnce();
  expect(service.setMuted).not.toHaveBeenCalled();
});
