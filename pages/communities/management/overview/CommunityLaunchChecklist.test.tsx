import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity, sampleMember } from '../../rules/sampleCommunity.ts';
import { CommunityLaunchChecklist } from './CommunityLaunchChecklist.tsx';
import { createCommunityLaunchChecklistStore, launchTasks } from './communityLaunchChecklistStore.ts';

const onOpenTask = vi.fn();
const facts = { hasRules: false, hasMessages: true };
const show = (userId = 'ada', id = 'sky') =>
  renderInShell(
    <CommunityLaunchChecklist
      community={sampleCommunity({ id })}
      facts={facts}
      tasks={launchTasks}
      onOpenTask={onOpenTask}
    />,
    [],
    userId,
  );
const box = (name: string) => screen.getByRole('checkbox', { name });

test('what the community shows is done, the rest is marked by hand and remembered', () => {
  const { unmount } = show();
  const tasks = () => screen.getAllByRole('listitem').map(({ textContent }) => textContent);
  const order = tasks();
  screen.getByText('4 of 8 done');
  expect(screen.getAllByLabelText('Done')).toHaveLength(4);
  fireEvent.click(screen.getByRole('button', { name: /^Set the rules/ }));
  expect(onOpenTask).toHaveBeenCalledWith(launchTasks.find(({ id }) => id === 'set_rules'));
  screen.getByText('4 of 8 done');
  fireEvent.click(box('Set the rules'));
  screen.getByText('5 of 8 done');
  expect(tasks()).toEqual(order);
  unmount();
  expect(createCommunityLaunchChecklistStore('ada').getState('sky')).toEqual({
    isDismissed: false,
    completed: ['set_rules'],
  });
});

const { roles } = sampleCommunity();
const members = [sampleMember('ada', 'owner'), sampleMember('linus')];
const ownRole = { ...roles[0]!, id: 'keeper', systemKey: null };

test.each([
  ['configure_roles', { members }, false],
  ['configure_roles', { members: [...members, sampleMember('grace', 'moderator')] }, true],
  ['configure_roles', { members, roles: [...roles, ownRole] }, true],
  ['configure_notifications', {}, false],
  ['configure_notifications', { defaultNotificationLevel: 'all' }, true],
] as const)('%s in a community with %j is done: %s', (id, changes, isDone) => {
  const task = launchTasks.find(one => one.id === id)!;
  expect(task.isDone(sampleCommunity(changes), facts)).toBe(isDone);
});

test('whoever hides the list hides it for themselves, in this community', () => {
  const { unmount } = show();
  fireEvent.click(screen.getByRole('button', { name: 'Hide this list' }));
  unmount();
  for (const [userId, id, count] of [
    ['ada', 'sky', 0],
    ['grace', 'sky', 1],
    ['ada', 'sea', 1],
  ] as const) {
    const { unmount } = show(userId, id);
    expect(screen.queryAllByRole('region')).toHaveLength(count);
    unmount();
  }
});
