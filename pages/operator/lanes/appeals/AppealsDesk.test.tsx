import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { shadow_moderation_observations } from '#local/backend/modules/account/moderationCases.ts';
import { keepHiddenText, moderation_decisions } from '#local/backend/modules/account/moderationDecisions.ts';
import { community_member_restrictions } from '#local/backend/modules/communities/memberRestrictions.ts';
import { notifications } from '#local/backend/modules/notifications/notifications.ts';
import { operator_roles } from '#local/backend/modules/operator/operators.ts';
import { operator_decisions } from '#local/backend/modules/operator/recordDecision.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import * as toasts from '#ui/layers/ToastRegion.tsx';
import type { Attempt } from '../../center/sending.ts';
import { AppealsDesk } from './AppealsDesk.tsx';
import { sendAppealAnswer } from './sendAppealAnswer.ts';

const world = openSmallWorld({ signedIn: 'dora', each: true });
const user_id = smallPeople.cem.id;

/** Opens the row, and says why it is decided so. */
async function decide(row: string, pane: string, verb: string, reason: string) {
  fireEvent.click(await screen.findByRole('button', { name: row }));
  const shown = within(await screen.findByRole('complementary', { name: pane }));
  fireEvent.click(await shown.findByRole('button', { name: verb }));
  const dialog = within(await screen.findByRole('dialog'));
  fireEvent.change(dialog.getByRole('textbox'), { target: { value: reason } });
  fireEvent.click(dialog.getByRole('button', { name: 'Confirm decision' }));
  return { shown, dialog };
}

test('a ban that was wrong ends, also when the answer to the operator got lost', async () => {
  const { db } = world;
  const ban = { moderation_action: 'ban', moderation_reason: 'Too loud', timeout_minutes: null };
  const about = { target_community_id: small.community, target_user_id: user_id };
  await world.ada.rpc('moderate_community_member', { ...about, ...ban });
  const readCases = async () => (await world.cem.rpc('list_my_shadow_moderation_cases_v1')).data;
  const [told] = await readCases();
  expect(told).toMatchObject({ action: 'ban', place: 'Small world', reason: 'Too loud', appealStatus: 'none' });
  const objection = { target_observation_id: told.id, target_reason: 'It wasn’t me' };
  await world.cem.rpc('appeal_shadow_moderation_v1', objection);
  renderInShell(<AppealsDesk />);

  const mend = world.trouble.loseReply('rpc/apply_root_review_queue_v1');
  const { shown } = await decide('It wasn’t me', 'Ban', 'Accept', 'It was\nsomebody else');
  shown.getByText('Small world');
  shown.getByText('Too loud');
  const again = await shown.findByRole('button', { name: 'Retry the same decision' });
  mend();
  fireEvent.click(again);
  await screen.findByText('No records to show.');
  expect(db(community_member_restrictions).where({ user_id })).toEqual([]);
  expect(db(operator_decisions).where()).toMatchObject([{ reason: 'It was somebody else' }]);
  expect(await readCases()).toMatchObject([{ appealStatus: 'accepted' }]);
  const news = db(notifications)
    .where({ recipient_id: user_id })
    .map(({ source_event_id }) => source_event_id);
  expect(news).toMatchObject(
    [/^membership-banned:/, /^moderation-appeal-accepted:/].map(one => expect.stringMatching(one)),
  );
});

test('people are heard while nobody can say what the machine has noticed', async () => {
  const ban = { moderation_action: 'ban', moderation_reason: 'Too loud', timeout_minutes: null };
  await world.ada.rpc('moderate_community_member', {
    target_community_id: small.community,
    target_user_id: user_id,
    ...ban,
  });
  const { data } = await world.cem.rpc('list_my_shadow_moderation_cases_v1');
  await world.cem.rpc('appeal_shadow_moderation_v1', {
    target_observation_id: data[0].id,
    target_reason: 'It wasn’t me',
  });
  const mend = world.trouble.refuse('rpc/list_shadow_moderation_queue_v1', 500);
  renderInShell(<AppealsDesk />);
  await screen.findByRole('button', { name: 'It wasn’t me' });
  world.db(shadow_moderation_observations).insert({ author_id: user_id, flags: [{ score: 0.64 }] });
  mend();
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await screen.findByText('64%');
});

test('operators read what the machine noticed before they decide, and somebody else answers its author', async () => {
  const { db } = world;
  const { id } = db(shadow_moderation_observations).insert({ author_id: user_id, excerpt: 'I could kill for cake' });
  renderInShell(
    <>
      <AppealsDesk />
      <toasts.ToastRegion />
    </>,
  );
  const pushToast = vi.spyOn(toasts, 'pushToast');
  const mend = world.trouble.loseReply('rpc/review_shadow_moderation_v1');
  const { shown } = await decide('Noticed automatically', 'Text', 'Confirm', 'A threat');
  await shown.findByText('I could kill for cake');
  const again = await shown.findByRole('button', { name: 'Retry the same decision' });
  mend();
  fireEvent.click(again);
  // A colleague may as well have dismissed it: the backend doesn't say whose decision counts.
  await screen.findAllByText('Somebody has already decided on this.');
  expect(pushToast.mock.calls.map(([, tone]) => tone)).not.toContain('success');
  await screen.findByText('No records to show.');
  expect(shown.queryByRole('button', { name: 'Confirm' })).toBeNull();
  await world.cem.rpc('appeal_shadow_moderation_v1', { target_observation_id: id, target_reason: 'It was about cake' });

  fireEvent.click(screen.getByRole('button', { name: 'Refresh access' }));
  // The same text is open, and what can be answered isn’t the same any more.
  fireEvent.click(await screen.findByRole('button', { name: 'Continue' }));
  const { dialog } = await decide('It was about cake', 'Text', 'Accept', 'So it was');
  await dialog.findByText(/^Somebody else has to decide this/);
  db(operator_roles).insert({ user_id: smallPeople.ben.id, role_key: 'safety_reviewer' });
  const answer = { target_observation_id: id, target_outcome: 'accepted', target_reason: 'So it was' };
  await world.ben.rpc('resolve_shadow_moderation_appeal_v1', answer);
  const { data } = await world.cem.rpc('list_my_shadow_moderation_cases_v1');
  expect(data).toMatchObject([{ id, appealStatus: 'accepted' }]);
});

test('whoever has an objection before them is told that a colleague has begun with it', async () => {
  const decided = { user_id, decided_by: smallPeople.ada.id, place: 'Small world', text: 'Buy lids' };
  keepHiddenText(world.db, { ...decided, resource_id: crypto.randomUUID() });
  world.db(moderation_decisions).update({ user_id }, { appeal_status: 'open', objection: 'They are good lids' });
  renderInShell(<AppealsDesk />);
  fireEvent.click(await screen.findByRole('button', { name: 'They are good lids' }));
  await screen.findByRole('button', { name: 'Deny' });
  world.db(moderation_decisions).update({ user_id }, { appeal_status: 'under_review' });
  fireEvent.click(screen.getByRole('button', { name: 'Refresh access' }));
  await screen.findByText('This record changed. Review its current content and state again.');
  expect(screen.queryByRole('button', { name: 'Deny' })).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: 'Continue' }));
  screen.getByRole('button', { name: 'Deny' });
});

test.each([
  ['confirmed', { reviewStatus: 'dismissed' }],
  ['denied', { appealStatus: 'accepted' }],
] as const)('no operator answers "%s" about a text that a colleague has just decided', async (answer, now) => {
  const { id } = world
    .db(shadow_moderation_observations)
    .insert({ author_id: user_id, excerpt: 'I could kill for cake', appeal_status: 'open' });
  const [seen] = (await world.dora.rpc('list_shadow_moderation_queue_v1', { target_limit: 50 })).data;
  const mend = world.trouble.refuse('rpc/list_shadow_moderation_queue_v1', 200, [{ ...seen, ...now }]);
  const wish = { textId: id, answer, reason: 'A threat' };
  expect(await sendAppealAnswer(wish, {} as Attempt)).toMatchObject({ error: { code: 'VERSION_CONFLICT' } });
  mend();
});
