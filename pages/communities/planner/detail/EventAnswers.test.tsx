import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { communityStore } from '../../joined/communityStore.ts';
import { sampleCommunity } from '../../rules/sampleCommunity.ts';
import { EventAnswers } from './EventAnswers.tsx';

const kites = { id: 'kites', communityId: 'sky', status: 'published', visibility: 'community_only' } as CommunityEvent;

test.each([
  [true, ['Maybe', 'No answer yet']],
  [false, ['Maybe']],
])('whoever plans an event (%s) reads who hasn’t answered', async (isOrganiser, labels) => {
  const answers = [
    { userId: 'ada', answer: 'going' },
    { userId: 'grace', answer: 'maybe' },
  ] as const;
  vi.spyOn(eventService, 'listAnswers').mockResolvedValue({ ok: true, data: answers });
  const { shell } = renderInShell(<EventAnswers event={kites} isOrganiser={isOrganiser} />, [], 'ada');
  act(() => shell.use(communityStore).addCommunity(sampleCommunity()));
  expect((await screen.findAllByRole('term')).map(({ textContent }) => textContent)).toEqual(labels);
  if (isOrganiser) screen.getByText('linus');
  vi.restoreAllMocks();
});
