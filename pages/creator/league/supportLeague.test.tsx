/*
 * Runs the league's components against a small world in memory, from the rows in its tables to the
 * text on the screen, and tests the list of months and the reading of a rank by themselves.
 * `support` puts in the gifts that rankings are counted from. The world is shared by the whole
 * file, so a test adds to what those before it have put in.
 */
import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { live_kivo_support, monthStart } from '#local/backend/modules/creator/league.ts';
import { publisher_profiles } from '#local/backend/modules/live/publishers.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import * as outside from '#shell/links/openOutside.ts';
import { publicPage } from '#shell/links/publicPage.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { LiveKivoMonthlyRanking } from './LiveKivoMonthlyRanking.tsx';
import { listMonths } from './months.ts';
import { SupportLeagueBanner } from './SupportLeagueBanner.tsx';
import { SupportLeagueStudioCard } from './SupportLeagueStudioCard.tsx';
import { SupportLeagueWatchRank } from './SupportLeagueWatchRank.tsx';
import { readLeagueRank } from './supportLeagueService.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const { ada, ben, cem, dora } = smallPeople;

function support(creator: { id: string }, supporter: { id: string }, points: number, more = {}): void {
  const people = { creator_user_id: creator.id, supporter_user_id: supporter.id };
  // `more` is spread last, so it can replace the month as well as add columns.
  world.db(live_kivo_support).insert({ ...people, points, month_start: monthStart(), ...more });
}

test('everybody finds who got the most support in a month and from whom, and creators their own place', async () => {
  // The names looked for below come from these profiles.
  for (const [{ id: user_id }, display_publisher_name] of [[ben, 'Ben'] as const, [dora, 'Dora'] as const]) {
    world.db(publisher_profiles).insert({ user_id, display_publisher_name });
  }
  support(dora, cem, 300);
  support(dora, ada, 500, { is_name_hidden: true });
  support(ben, cem, 700);
  support(ben, ada, 900, { month_start: monthStart(1) });
  renderInShell(<LiveKivoMonthlyRanking onClose={vi.fn()} />);
  const list = await screen.findByRole('list', { name: 'Most supported creators' });
  // Dora's two gifts add up to 300 + 500 = 800 and put her before Ben with 700. His 900 belong to
  // an earlier month: counted in, they would make 1600 and turn the order round.
  expect(
    within(list)
      .getAllByRole('listitem')
      .map(({ textContent }) => textContent),
  ).toEqual([expect.stringMatching(/^1.*Dora800 points/), expect.stringMatching(/^2.*Ben700 points/)]);
  fireEvent.click(screen.getByRole('button', { name: 'Who supports them · Dora' }));
  const supporters = await screen.findByRole('list', { name: 'Who supports them' });
  // Texts of the cells follow each other without a space. Ada gave 500 without her name, so she is
  // first as `Somebody`.
  expect(supporters.textContent).toBe('1Somebody500 points2Cem300 points');

  renderInShell(<SupportLeagueStudioCard />, [], ben.id);
  // Ben is the one signed in here, and the card agrees with the list: second, with 700.
  await waitFor(() =>
    expect(screen.getByRole('region', { name: 'Your place among creators' }).textContent).toContain('#2 700 points'),
  );
});

test('places of the league lead to its own page, which counts in another way than the monthly list', async () => {
  // Replaced so that no page is really opened and the addresses can be compared.
  const open = vi.spyOn(outside, 'openOutside').mockResolvedValue(true);
  world.db(publisher_profiles).insert({ user_id: cem.id, display_publisher_name: 'Cem' });
  // More than the 800 and 700 of the test before, so Cem takes place 1 in the same world.
  support(cem, ada, 5000);
  renderInShell(<SupportLeagueBanner />);
  fireEvent.click(screen.getByRole('button', { name: /^Support League/ }));
  renderInShell(<SupportLeagueWatchRank userId={cem.id} />);
  fireEvent.click(await screen.findByRole('button', { name: 'Place 1 this month' }));
  const league = publicPage('/support-league', 'en');
  expect(open.mock.calls).toEqual([[league], [league]]);
});

test('people get to the list of any month', () => {
  const now = new Date('2026-02-10');
  expect(listMonths('', now).slice(0, 3)).toEqual(['2026-02-01', '2026-01-01', '2025-12-01']);
  const oldest = listMonths('', now).at(-1)!;
  // Choosing March 2025, 11 months back, gives 11 + 12 = 23 months, and the last is 22 before
  // February 2026.
  expect([oldest, listMonths(oldest, now).at(-1)]).toEqual(['2025-03-01', '2024-04-01']);
});

// Undefined means that the whole reply was refused; null means that it was read and the creator
// has no place.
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
  // Each case changes a valid reply without a rank, so the empty one shows that this reply by
  // itself is readable.
  const reply = { ok: true, monthStart: '2026-12-01', rank: null, bonusPoints: null, ...changes };
  expect(readLeagueRank(reply)?.rank).toBe(rank);
});
