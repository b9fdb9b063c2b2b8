import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { afterAll, expect, test, vi } from 'vitest';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { grantReward, reward_grants, reward_preferences } from '#local/backend/modules/people/rewards.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { smallPeople } from '#local/backend/world/smallWorld.ts';
import { layers } from '#shell/frame/framePlaces.ts';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { renderInShell } from '#shell/start/renderInShell.tsx';
import { ToastRegion } from '#ui/layers/ToastRegion.tsx';
import { formatRewardPeriod } from '../records/formatRewardPeriod.ts';
import { rewardRuleLabel } from '../records/rewardCopy.ts';
import { RewardNotificationPreferencesPanel } from './RewardNotificationPreferencesPanel.tsx';
import { rewardCelebrations } from './rewardCelebrations.ts';
import { feature } from './rewards.feature.ts';

const world = openSmallWorld({ signedIn: 'ben' });
const { id: user_id } = smallPeople.ben;
const showNotification = vi.fn(async (_: { body: string; deepLink?: string }) => ({ ok: true }));
afterAll(() => {
  vi.unstubAllGlobals();
});

test('a reward is celebrated once, one after the other, and can be pinned and shared', async () => {
  vi.stubGlobal('zuvanDesktop', { showNotification, clipboard: { writeText: async () => ({ ok: true }) } });
  const badge_id = crypto.randomUUID();
  const effects = { badgeKey: 'plan_pro', plan: 'PRO', planMonths: 2 };
  grantReward(world.db, { user_id, rule: 'league_place_2', period: '2026-03', badge_id, effects });
  const last = grantReward(world.db, { user_id, rule: 'league_prestige_star', period: '2026-03', effects });
  const content = (
    <>
      <SlotPlace slot={layers} props={{}} />
      <ToastRegion />
    </>
  );
  const { shell, unmount } = renderInShell(content, [feature], user_id);

  await screen.findByText('You won a reward');
  const dialog = await screen.findByRole('dialog', { name: 'Place 2 in the league of the month' });
  expect(dialog.textContent).toMatch(/March 2026.*Pro · 2 months/);
  await expect
    .poll(() => showNotification.mock.calls.map(([{ body }]) => body))
    .toEqual(['Place 2 in the league of the month', 'Star of the league']);
  expect(showNotification.mock.lastCall?.[0].deepLink).toBe('zuvan://auth/open');
  fireEvent.click(screen.getByRole('button', { name: 'Pin to profile' }));
  await screen.findByText('It’s on your profile now.');
  fireEvent.click(screen.getByRole('button', { name: 'Share reward' }));
  await screen.findByText('Link copied');

  fireEvent.click(screen.getByRole('button', { name: 'Next reward' }));
  await screen.findByRole('dialog', { name: 'Star of the league' });
  world.db(reward_grants).update({ id: last.id }, { status: 'revoked' });
  act(() => void document.dispatchEvent(new Event('visibilitychange')));
  await screen.findByText('This reward was withdrawn');
  expect(world.db(reward_grants).where({ celebrated_at: null })).toEqual([]);

  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  act(() => void shell.use(rewardCelebrations).celebrate(crypto.randomUUID()));
  await screen.findAllByText('That isn’t possible right now. Try again later.');
  await shell.stop();
  unmount();
});

test('who wants no celebration hears of each reward, and only once of one that they open themselves', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  const preferences = { user_id, timezone: 'UTC', celebration: false };
  world.db(reward_preferences).upsert(preferences);
  const [, , last] = ['star', 'podium', 'legend'].map(title => {
    const effects = { badgeKey: `league_prestige_${title}` };
    return grantReward(world.db, { user_id, rule: effects.badgeKey, period: '2026-04', effects });
  });
  const content = (
    <>
      <SlotPlace slot={layers} props={{}} />
      <ToastRegion />
    </>
  );
  const { shell } = renderInShell(content, [feature], user_id);
  await screen.findByText('Star of the league');
  vi.advanceTimersByTime(8_000);
  await screen.findByText('On the podium of the league');
  act(() => void shell.use(rewardCelebrations).celebrate(last!.id));
  await screen.findByRole('dialog', { name: 'Legend of the league' });
  expect(screen.queryByRole('button', { name: 'Next reward' })).toBeNull();
  await expect.poll(() => world.db(reward_grants).where({ celebrated_at: null })).toEqual([]);
  await shell.stop();
  vi.useRealTimers();
  world.db(reward_preferences).upsert({ ...preferences, celebration: true });
});

test('people hear that their choices could not be read, or that one was not stored', async () => {
  const hide = world.trouble.refuse('read_my_reward_notifications', 500);
  const { unmount } = renderInShell(<RewardNotificationPreferencesPanel />);
  await screen.findByText(/isn’t possible/);
  unmount();
  hide();
  renderInShell(<RewardNotificationPreferencesPanel />);
  const byMail = screen.getByRole('switch', { name: 'By email' });
  const isOn = () => byMail.getAttribute('aria-checked');
  await waitFor(() => expect(byMail.getAttribute('aria-disabled')).toBeNull());
  const mend = world.trouble.refuse('reward_notification_preferences', 500);
  fireEvent.click(byMail);
  await screen.findByText(/isn’t possible/);
  expect(isOn()).toBe('true');
  mend();
  fireEvent.click(byMail);
  await waitFor(() => expect(isOn()).toBe('false'));
  expect(world.db(reward_preferences).get(user_id)).toMatchObject({ email: false, celebration: true });
});

test.each([
  ['2026-03', 'März 2026'],
  ['2026-13', '2026-13'],
])('the period %s reads %s', (period, text) => expect(formatRewardPeriod(period, 'de')).toBe(text));

test.each([
  ['league_place_3', undefined, 'Platz 3 in der Liga des Monats'],
  ['league_prestige_podium', undefined, 'Auf dem Podium der Liga'],
  ['on_air_6', undefined, 'Sechs Monate auf Sendung'],
  ['something_new', 'Nachtwache', 'Nachtwache'],
  ['something_new', undefined, 'Auszeichnung'],
])('the rule %s with the badge %s is called %s', async (rule, badge, text) => {
  await bringLanguage('de');
  expect(rewardRuleLabel(rule, 'de', badge)).toBe(text);
});
