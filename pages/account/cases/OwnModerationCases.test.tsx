import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { keepHiddenText } from '#local/backend/modules/account/moderationDecisions.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { call } from '#local/backend/world/startSmallWorld.ts';
import { DialogLayer } from '#shell/kernel/DialogLayer.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { OwnModerationCases } from './OwnModerationCases.tsx';

const world = openSmallWorld({ signedIn: 'ben' });
const user_id = smallPeople.ben.id;

test('nobody is asked to object to a time-out that has ended meanwhile', async () => {
  await call(world.ada, 'moderate_community_member', {
    target_community_id: small.community,
    target_user_id: user_id,
    moderation_action: 'timeout',
    moderation_reason: 'Too loud',
    timeout_minutes: 15,
  });
  renderInShell(<OwnModerationCases />, [], user_id);
  await screen.findByRole('button', { name: 'Object' });
  world.db(community_member_restrictions).update({ user_id }, { expires_at: new Date().toISOString() });
  fireEvent(document, new Event('visibilitychange'));
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Object' })).toBeNull());
});

test('whoever objects, which they can do once, reads to which decision', async () => {
  const hidden = { user_id, place: 'Small Kettles', decided_by: smallPeople.ada.id };
  for (const text of ['Buy kettles', 'Buy lids']) {
    keepHiddenText(world.db, { ...hidden, text, resource_id: crypto.randomUUID() });
  }
  renderInShell(
    <>
      <OwnModerationCases />
      <DialogLayer />
    </>,
    [],
    user_id,
  );
  const [first] = await screen.findAllByRole('button', { name: 'Object' });
  const [latest] = screen.getAllByText(/^Buy /);
  fireEvent.click(first!);
  within(await screen.findByRole('dialog')).getByText(`Hidden text: Small Kettles · ${latest!.textContent}`);
});

test('decisions that couldn’t be read aren’t taken for none', async () => {
  const mend = world.trouble.refuse('rpc/list_my_shadow_moderation_cases_v1', 500);
  renderInShell(<OwnModerationCases />, [], user_id);
  await screen.findByRole('button', { name: 'Retry' });
  mend();
});
