import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { live_kivo_support, monthStart } from '../../../local/backend/modules/creator/league.ts';
import { publisher_profiles } from '../../../local/backend/modules/live/publishers.ts';
import { openSmallWorld } from '../../../local/backend/world/openSmallWorld.ts';
import { smallPeople } from '../../../local/backend/world/smallWorld.ts';
import { LiveKivoMonthlyRanking } from './LiveKivoMonthlyRanking.tsx';
import { SupportLeagueStudioCard } from './SupportLeagueStudioCard.tsx';
import { readLeagueRank } from './supportLeagueService.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben, cem, dora } = smallPeople;

function support(creator: { id: string }, supporter: { id: string }, points: number, more = {}): void {
  const people = { creator_user_id: creator.id, supporter_user_id: supporter.id };
  world.db(live_kivo_support).insert({ ...people, points, month_start: monthStart(), ...more });
}

test('everybody finds who got the most support in a month and from whom, and creators their own place', async () => {
  for (const [{ id: user_id }, display_publisher_name] of [[ben, 'Ben'] as const, [dora, 'Dora'] as const]) {
    world.db(publisher_profiles).insert({ user_id, display_publisher_name });
  }
  support(dora, cem, 300);
  support(dora, ada, 500, { is_name_hidden: true });
  support(ben, cem, 700);
  support(ben, ada, 900, { month_start: monthStart(1) });
  renderInShell(<LiveKivoMonthlyRanking onClose={vi.fn()} />);
  const list = await screen.findByRole('list', { name: 'Most supported creators' });
  expect(
    within(list)
      .getAllByRole('listitem')
      .map(({ textContent }) => textContent),
  ).toEqual([expect.stringMatching(/^1.*Dora800 points/), expect.stringMatching(/^2.*Ben700 points/)]);
  fireEvent.click(screen.getByRole('button', { name: 'Who supports them · Dora' }));
  const supporters = await screen.findByRole('list', { name: 'Who supports them' });
  expect(supporters.textContent).toBe('1Somebody500 points2Cem300 points');

  renderInShell(<SupportLeagueStudioCard />, [], ben.id);
  await waitFor(() =>
    expect(screen.getByRole('region', { name: 'Your place among creators' }).textContent).toContain('#2 700 points'),
  );
});

test.each([
  [{ rank: 3, bonusPoints: null }, undefined],
  [{ rank: 0, bonusPoints: 5 }, undefined],
  [{ rank: 1.5, bonusPoints: 5 }, undefined],
  [{ monthStart: '2026-13-01' }, undefined],
  [{ monthStart: '2026-12-02' }, undefined],
  [{ ok: false }, undefined],
  [{}, null],
  [{ rank: 2, bonusPoints: 5 }, 2],
])('takes no half place for one: %j', (changes, rank) => {
  const reply = { ok: true, monthStart: '2026-12-01', rank: null, bonusPoints: null, ...changes };
  expect(readLeagueRank(reply)?.rank).toBe(rank);
});
