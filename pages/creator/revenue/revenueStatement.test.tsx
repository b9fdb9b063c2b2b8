import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { serverClock } from '#core/backend/serverClock.ts';
import { writeMoney } from '#i18n/translation/writeMoney.ts';
import { live_kivo_support, monthStart } from '#local/backend/modules/creator/league.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { beginOfDay, endOfDay, lastDays } from './parts/revenuePeriods.ts';
import { RevenueStatementDialog } from './RevenueStatementDialog.tsx';
import { readRevenuePage, readRevenueStatement } from './revenueStatement.ts';

const world = openSmallWorld({ signedIn: 'ada' });
const { ada, ben } = smallPeople;

test('creators go through what they earned page by page, and begin anew with another time', async () => {
  for (let points = 1; points <= 60; points += 1) {
    const created_at = new Date(Date.now() - (points === 60 ? 40 * 86_400_000 : points * 60_000)).toISOString();
    const people = { creator_user_id: ada.id, supporter_user_id: ben.id };
    world.db(live_kivo_support).insert({ ...people, points, created_at, month_start: monthStart() });
  }
  renderInShell(<RevenueStatementDialog onClose={vi.fn()} />);
  const rows = () => screen.getAllByRole('row').length - 1;
  const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  await waitFor(() => expect(rows()).toBe(50));
  press('Older');
  await waitFor(() => expect(rows()).toBe(9));
  fireEvent.click(screen.getByRole('radio', { name: '90 days' }));
  await waitFor(() => expect(rows()).toBe(50));
  press('Older');
  await waitFor(() => expect(rows()).toBe(10));
  press('Newer');
  await waitFor(() => expect(rows()).toBe(50));
  fireEvent.click(screen.getByRole('combobox', { name: 'Currency' }));
  const euro = await screen.findByRole('option', { name: 'EUR' });
  for (const event of ['mouseMove', 'pointerDown', 'click'] as const) fireEvent[event](euro);
  await screen.findByText('Nothing earned in this time');
});

test('own dates count whole, also the first one as it stood there', async () => {
  const created_at = beginOfDay(lastDays(30).from).toISOString();
  const gift = { creator_user_id: ada.id, supporter_user_id: ben.id, month_start: monthStart() };
  world.db(live_kivo_support).insert({ ...gift, points: 777, created_at });
  renderInShell(<RevenueStatementDialog onClose={vi.fn()} />);
  fireEvent.click(await screen.findByRole('radio', { name: 'Own dates' }));
  await screen.findByText(/77\.70/);
});

test('the last day of one’s own dates counts whole', () => {
  const [from, to] = [beginOfDay(new Date(2026, 4, 1, 12)), endOfDay(new Date(2026, 4, 31, 12))];
  expect([from, to]).toEqual([new Date(2026, 4, 1), new Date(2026, 4, 31, 23, 59, 59, 999)]);
});

test('a computer whose clock is a year behind shows what was earned in the last days all the same', () => {
  const now = vi.spyOn(serverClock, 'now').mockReturnValue(Date.now() + 365 * 86_400_000);
  expect(lastDays(30).to).toEqual(new Date(serverClock.now()));
  now.mockRestore();
});

const line = { currency: 'TRY', amountMinor: 250, occurredAt: '2026-12-01T10:00:00Z', sourceType: 'LIVE_GIFT' };

test.each([
  ['a bucket of another name', { bucket: 'somewhere' }, { bucket: 'available', source: 'LIVE_GIFT' }],
  ['a source that names a record', { sourceType: 'gift:0a1b2c3d-0000' }, { source: '', description: '' }],
  ['a description', { descriptionCode: 'SECOND_SHARE' }, { description: 'SECOND_SHARE' }],
  ['half an amount', { amountMinor: 1.5 }, undefined],
  ['no currency', { currency: 'try' }, undefined],
])('reads lines with %s', (_, changes, read) => {
  const page = readRevenuePage({ lines: [{ ...line, ...changes }] });
  expect(page.lines).toEqual(read ? [expect.objectContaining(read)] : []);
});

test('amounts follow their currency and the reader’s language', () => {
  const amounts = [250, -5].map(minor => writeMoney({ currency: 'TRY', minor }, 'en').replaceAll('\u00a0', ' '));
  expect(amounts).toEqual(['TRY 2.50', '-TRY 0.05']);
  expect(writeMoney({ currency: 'JPY', minor: 900 }, 'en')).toMatch(/^JPY.900$/);
});

test.each([
  ['NOT_A_CREATOR', 'EARNINGS_DENIED'],
  ['REGIONAL_POLICY_DENIED', 'REGIONAL_POLICY_DENIED'],
  ['ELSEWHERE', 'EARNINGS_FAILED'],
])('whoever reads nothing because of %s learns why: %s', async (state, code) => {
  const rpc = async () => ({ data: { state, lines: [] }, error: null });
  const time = { from: new Date(), to: new Date(), currency: null };
  const answer = await readRevenueStatement(time, null, { getClient: () => ({ rpc }) as never });
  expect(answer).toMatchObject({ ok: false, error: { code } });
});
