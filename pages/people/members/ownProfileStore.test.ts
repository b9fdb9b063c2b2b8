import { afterAll, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { createShell } from '#shell/start/createShell.ts';
import { ownProfileStore } from './ownProfileStore.ts';

afterAll(() => {
  setBackendClientOverride(undefined);
  vi.unstubAllGlobals();
});

const world = openSmallWorld();

test('knows the person who has signed in as they are now, and tells the next nothing of them', async () => {
  const signIn = (name: 'ada' | 'ben') => {
    setBackendClientOverride(world[name]);
    const features = [{ name: 'people', keeps: [ownProfileStore] }];
    return createShell({ userId: smallPeople[name].id, features, report: vi.fn() });
  };
  vi.stubGlobal('addEventListener', (_: string, lookAgain: () => void) => void setTimeout(lookAgain, 10));
  vi.stubGlobal('removeEventListener', () => {});
  const mend = world.trouble.refuse('GET /rest/v1/profiles', 500);
  const shell = signIn('ada');
  shell.start();
  await vi.waitFor(() => expect(world.countRequests('/rest/v1/profiles')).toBeGreaterThan(0));
  mend();
  const profile = shell.use(ownProfileStore);
  await vi.waitFor(() => expect(profile.getSnapshot()).toMatchObject({ displayName: 'Ada' }));
  await vi.waitFor(() => expect(world.joinedTopics()).toHaveLength(1));
  await world.ada.from('profiles').update({ display_name: 'Ada L.' }).eq('id', smallPeople.ada.id);
  await vi.waitFor(() => expect(profile.getSnapshot()).toMatchObject({ displayName: 'Ada L.' }));
  await shell.stop();
  await vi.waitFor(() => expect(world.joinedTopics()).toEqual([]));
  expect(signIn('ben').use(ownProfileStore).getSnapshot()).toBeNull();
});
