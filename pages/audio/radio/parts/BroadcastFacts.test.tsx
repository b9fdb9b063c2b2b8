import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { sampleRadioSession } from '../../catalogue/sampleRadioSession.ts';
import { BroadcastFacts } from './BroadcastFacts.tsx';

test.each([
  ['scheduled', /8:00\sPM – 9:30\sPM · Night shift$/],
  ['live', /^[^–]* 8:05\sPM · Night shift · /],
] as const)(
  'somebody who looks at a broadcast that is %s reads when it is and of which show',
  async (status, words) => {
    const times = {
      startsAt: new Date(2026, 2, 1, 20).toISOString(),
      scheduledEndAt: new Date(2026, 2, 1, 21, 30).toISOString(),
      actualStartedAt: status === 'live' ? new Date(2026, 2, 1, 20, 5).toISOString() : null,
    };
    renderInShell(<BroadcastFacts broadcast={sampleRadioSession({ status, ...times })} show="Night shift" />);
    expect((await screen.findByText(/Night shift/)).textContent).toMatch(words);
  },
);
