import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { LaunchChecklist } from './LaunchChecklist.tsx';
import { createLaunchChecklists, launchTasks } from './launchChecklist.ts';

const onOpenTask = vi.fn();
const show = (userId = 'ada', id = 'sky') =>
  renderInShell(
    <LaunchChecklist community={sampleCommunity({ id })} tasks={launchTasks} onOpenTask={onOpenTask} />,
    [],
    userId,
  );
const box = (name: string) => screen.getByRole('checkbox', { name });

test('what the community shows is done, the rest is marked by hand and remembered', () => {
  const { unmount } = show();
  screen.getByText('2 of 8 done');
  expect(screen.getAllByLabelText('Done')).toHaveLength(2);
  fireEvent.click(screen.getByRole('button', { name: /^Set up roles/ }));
  expect(onOpenTask).toHaveBeenCalledWith(launchTasks.find(({ id }) => id === 'configure_roles'));
  screen.getByText('2 of 8 done');
  fireEvent.click(box('Set up roles'));
  screen.getByText('3 of 8 done');
  unmount();
  expect(createLaunchChecklists('ada').read('sky')).toEqual({ isDismissed: false, completed: ['configure_roles'] });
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
