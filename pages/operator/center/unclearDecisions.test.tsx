import { fireEvent, screen, waitForElementToBeRemoved, within } from '@testing-library/react';
import { expect, test } from 'vitest';
import { requestDiscipline } from '#core/backend/requestDiscipline.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { dataOf } from '#core/values/dataOf.ts';
import { currentTime } from '#local/backend/core/schema.ts';
import { operator_roles } from '#local/backend/modules/operator/operators.ts';
import { operator_decisions } from '#local/backend/modules/operator/recordDecision.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { WorkspaceNavigationProvider } from '#ui/navigationGuard/WorkspaceNavigationProvider.tsx';
import { feature as core } from '../core/core.feature.ts';
import { feature as lanes } from '../lanes/lanes.feature.ts';
import { createReviewLanes } from '../lanes/reviewLanes.ts';
import { RootOperationsCenterWorkspace } from './RootOperationsCenterWorkspace.tsx';

const world = openSmallWorld({ signedIn: 'dora', each: true });
const procedure = 'rpc/apply_root_review_queue_v1';
const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));

function Window() {
  const place = useShellValue(shell => shell.navigation);
  return (
    <WorkspaceNavigationProvider guard={useShell().navigation.guard}>
      {place.view === 'rootPanel' && <RootOperationsCenterWorkspace {...place} />}
      <ToastRegion />
    </WorkspaceNavigationProvider>
  );
}

function start() {
  const { shell, unmount } = renderInShell(<Window />, [lanes, core], smallPeople.dora.id);
  void shell.navigation.open({ view: 'rootPanel' });
  return unmount;
}

/** Cem objects to what was done to him. */
async function object() {
  await world.ada.rpc('moderate_community_member', {
    target_community_id: small.community,
    target_user_id: smallPeople.cem.id,
    moderation_action: 'ban',
    moderation_reason: 'Too loud',
    timeout_minutes: null,
  });
  const { data } = await world.cem.rpc('list_my_shadow_moderation_cases_v1');
  const objection = { target_observation_id: data[0].id, target_reason: 'It wasn’t me' };
  await world.cem.rpc('appeal_shadow_moderation_v1', objection);
}
const chooseObjection = () => press(/^It wasn’t me/);

async function accept() {
  await press('Accept');
  const dialog = within(await screen.findByRole('dialog'));
  fireEvent.change(dialog.getByRole('textbox'), { target: { value: 'So it was' } });
  fireEvent.click(dialog.getByRole('button', { name: 'Confirm decision' }));
}

/** Dora accepts it, and her application ends before she knows what has become of that. */
async function acceptAndRestart() {
  await object();
  const end = start();
  await chooseObjection();
  await accept();
  await screen.findByRole('button', { name: 'Retry the same decision' });
  end();
  // Nobody waits any more for what was asked before.
  requestDiscipline.invalidatePrefix('');
}
const answerToCem = async () => (await world.cem.rpc('list_my_shadow_moderation_cases_v1')).data[0].appealStatus;

test('a decision whose answer got lost is sent again after a restart, and counts once', async () => {
  const mend = world.trouble.loseReply(procedure);
  await acceptAndRestart();
  mend();
  start();
  await press('Retry the same decision');
  await screen.findByText('Decision recorded');
  expect(screen.queryByRole('button', { name: 'Retry the same decision' })).toBeNull();
  expect(world.db(operator_decisions).where()).toMatchObject([{ reason: 'So it was' }]);
  expect(await answerToCem()).toBe('accepted');
});

test.each([
  ['nobody can say', 500, {}, /^Some workspaces may be missing.*\.$/],
  ['it takes a second factor to know', 403, { message: 'MFA_REQUIRED' }, /^Additional session verification/],
])('while %s what an operator may open, their decision stays in doubt', async (_, status, body, told) => {
  const mend = world.trouble.drop(procedure);
  await acceptAndRestart();
  world.trouble.refuse('rpc/read_root_review_queues_v1', status, body);
  start();
  await screen.findByText(told);
  mend();
  await press('Retry the same decision');
  await screen.findByText('Decision recorded');
});

test('a decision that never arrived yields to what a colleague has decided, but not to a lost role', async () => {
  const mend = world.trouble.drop(procedure);
  await acceptAndRestart();
  mend();
  start();
  const notice = await screen.findByRole('button', { name: 'Retry the same decision' });
  const refuse = world.trouble.refuse(procedure, 403, { message: 'FORBIDDEN' });
  fireEvent.click(notice);
  await screen.findAllByText('Your permission for this action could not be verified.');
  refuse();

  world.db(operator_roles).insert({ user_id: smallPeople.ben.id, role_key: 'safety_reviewer' });
  const ben = createReviewLanes(sampleBackend(world.ben));
  const [row] = dataOf(await ben.list('appeals')).data;
  dataOf(await ben.applyRootReviewQueueDecision('appeals', row!, 'denied', 'It was them', crypto.randomUUID()));
  await press('Retry the same decision');
  await waitForElementToBeRemoved(() => screen.queryByRole('button', { name: 'Retry the same decision' }));
  expect(await answerToCem()).toBe('denied');
});

test.each([
  ['a list', chooseObjection],
  ['a decision', accept],
])('whoever has lost their role is shown out as soon as %s is refused', async (_, act) => {
  await object();
  start();
  if (act === accept) await chooseObjection();
  await screen.findByRole('button', { name: act === accept ? 'Accept' : /^It wasn’t me/ });
  world.db(operator_roles).update({ user_id: smallPeople.dora.id }, { revoked_at: currentTime() });
  await act();
  // Lists are read again twice a minute.
  await screen.findByText('You cannot access this center', {}, { timeout: 60_000 });
});
