import { fireEvent, render, screen, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { profile_privacy } from '#local/backend/modules/people/privacyTable.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { OwnPrivacy } from './OwnPrivacy.tsx';

const world = openSmallWorld({ signedIn: 'ada' });

test('a second choice holds that is made while the first is on its way', async () => {
  renderInShell(<OwnPrivacy />, [], smallPeople.ada.id);
  const choose = async (question: string, answer: string) =>
    fireEvent.click(
      within(await screen.findByRole('radiogroup', { name: question })).getByRole('radio', { name: answer }),
    );
  const letPass = world.trouble.hold('PATCH /rest/v1/profiles');
  await choose('Who can send you friend requests?', 'Nobody');
  await choose('Who can write to you?', 'Friends');
  const privacy = () => world.db(profile_privacy).find({ user_id: smallPeople.ada.id });
  await expect.poll(privacy).toMatchObject({ direct_messages: 'friends' });
  letPass();
});

test('whoever goes on to the next step at once hears that everybody can still write to them', async () => {
  const { unmount } = renderInShell(<OwnPrivacy />, [], smallPeople.ada.id);
  world.trouble.refuse('rpc/update_direct_message_privacy', 429);
  const writing = await screen.findByRole('radiogroup', { name: 'Who can write to you?' });
  fireEvent.click(within(writing).getByRole('radio', { name: 'Nobody' }));
  unmount();
  render(<ToastRegion />);
  await screen.findAllByText(/^That wasn’t saved/);
});
