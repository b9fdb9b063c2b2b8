import { fireEvent, screen } from '@testing-library/react';
import { test } from 'vitest';
import { deepLinkService } from '#shell/links/deepLinkService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { useOnboarding } from './useOnboarding.ts';

const known = {
  ...{ completed: false, completedAt: null, followedUserIds: [] },
  profile: { displayName: 'Eva', username: 'eva', statusText: '' },
};

function Setup() {
  const { step, stepIndex, goTo } = useOnboarding(known, true, () => {});
  return (
    <button type="button" onClick={() => goTo(stepIndex + 1)}>
      {step.id}
    </button>
  );
}

test('whoever comes to a meeting is asked for their profile alone', () => {
  deepLinkService.handleDeepLink(`zuvan://meeting/town/room/weekly?invite=${'a1'.repeat(32)}`);
  renderInShell(<Setup />);
  fireEvent.click(screen.getByText('profile'));
  screen.getByText('finish');
});
