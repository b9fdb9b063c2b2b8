import { fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { serviceBackend } from '#core/backend/serviceBackend.ts';
import { failure } from '#core/values/serviceResult.ts';
import { peopleSearchService } from '#people/search/peopleSearchService.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { useOnboarding } from '../flow/useOnboarding.ts';
import { OnboardingFollowStep } from './OnboardingFollowStep.tsx';

const ada = { userId: 'ada', displayName: 'Ada', username: 'ada' };

function Step() {
  const known = { completed: false, completedAt: null, followedUserIds: [], profile: null };
  const onboarding = useOnboarding(known, true, () => {});
  return <OnboardingFollowStep onboarding={onboarding} people={[ada]} isWaiting={false} onFound={() => {}} />;
}

test.each([
  ['finds nobody', { ok: true, data: [] } as const, 'Nobody was found by that name.'],
  ['fails', failure('UNAVAILABLE'), 'Retry'],
])('a search that %s says so, and shows no suggestions as if they were found', async (_, answer, said) => {
  const { shell } = renderInShell(<Step />);
  vi.spyOn(shell.use(peopleSearchService), 'searchByIdentity').mockResolvedValue(answer);
  screen.getByText('Ada');
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: 'eva' } });
  await screen.findByText(said);
  expect(screen.queryByText('Ada')).toBeNull();
});

test('people show what they have written under their name, which suggestions don’t carry', async () => {
  const data = [{ id: 'ada', status_text: 'Counting stars' }];
  const rows = { select: () => ({ in: async () => ({ data, error: null }) }) };
  vi.spyOn(serviceBackend, 'getClient').mockReturnValue({ from: () => rows } as never);
  renderInShell(<Step />);
  await screen.findByText('@ada - Counting stars');
});
