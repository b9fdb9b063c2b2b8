import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import { cover_videos } from '#local/backend/modules/people/coverVideos.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ProfileCoverVideoEditor } from './ProfileCoverVideoEditor.tsx';

const world = openSmallWorld({ signedIn: 'ada' });
const { id: user_id } = smallPeople.ada;

test('a film that couldn’t be read is there after another try, and no lost answer is blamed on its format', async () => {
  world.db(cover_videos).upsert({ user_id, revision: 1, duration_ms: 4_000, content: 'AAAA' });
  const mend = world.trouble.refuse('rpc/read_profile_cover_video', 500);
  renderInShell(<ProfileCoverVideoEditor />, [], user_id);
  const again = await screen.findByRole('button', { name: 'Try again' });
  mend();
  fireEvent.click(again);
  const remove = await screen.findByRole('button', { name: 'Remove cover video' });
  world.trouble.loseReply('rpc/write_my_profile_cover_video');
  fireEvent.click(remove);
  await screen.findByText(/connection/);
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Remove cover video' })).toBeNull());
});
