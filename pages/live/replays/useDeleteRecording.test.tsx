import { fireEvent, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { live_replays } from '#local/backend/modules/live/replays.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import type { ConfirmationProps } from '#shell/notices/askToConfirm.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { RecordingSettings } from './RecordingSettings.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('where nothing can be deleted people can keep a recording to themselves, and still find it', async () => {
  const { id: creator_id } = smallPeople.ada;
  const created_at = new Date(Date.now() - 3_600_000).toISOString();
  const replay = { creator_id, title: 'Kettles', duration_ms: 60_000, audience: 'PUBLIC', created_at } as const;
  const { id } = world.db(live_replays).insert(replay);
  world.trouble.refuse('rpc/delete_my_clip_replay', 404, { code: 'PGRST202', message: 'Could not find the function' });
  const { shell } = renderInShell(<RecordingSettings />, [], creator_id);
  fireEvent.click(await screen.findByRole('button', { name: 'Delete Kettles' }));
  const questions = [
    { title: 'Delete this recording?', body: expect.stringMatching(/^Kettles: 1:00 /) },
    { title: 'Recordings can’t be deleted yet' },
  ];
  for (const question of questions) {
    const findDialog = () => shell.dialogs.getSnapshot().at(-1)?.props as ConfirmationProps | undefined;
    await expect.poll(() => findDialog()?.question).toMatchObject(question);
    findDialog()?.onConfirm();
  }
  await expect.poll(() => world.db(live_replays).get(id)?.audience).toBe('PRIVATE');
  screen.getByText('Kettles');
});
