import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { emergencyKillSwitches } from '#core/flags/emergencyKillSwitches.ts';
import { featureFlagService } from '#core/flags/featureFlagService.ts';

const files = globSync('pages/**/*.{ts,tsx}', { exclude: ['**/*.test.*', 'pages/i18n/locales/**'] });
const sources = files.map(file => readFileSync(file, 'utf8'));
const all = sources.join('\n');

test('every emergency switch holds something back, except those of features to come', () => {
  const isRead = (key: string) => new RegExp(`(isActive|pausedBy)\\('${key}'`).test(all);
  expect(emergencyKillSwitches.keys.filter(key => !isRead(key))).toEqual(['disableBots']);
});

test('every flag that is off takes something away, except those of features to come', () => {
  const isRead = (key: string) =>
    new RegExp(`(isEnabled\\(|[oO]ffered\\(|flag: |pausedBy\\('\\w+', )'${key}'`).test(all);
  const ofFeaturesToCome = {
    friends: ['enableDirectMessages', 'enableFriends', 'FRIEND_RECOMMENDATIONS_ENABLED'],
    management: ['enableBots', 'enableAdvancedModeration', 'community_ai'],
    settings: ['enableDiagnostics'],
    onboarding: ['enableOnboardingExperiment'],
    operations: ['enableAnalyticsPlaceholder', 'enableAdminOperations'],
    streams: ['enablePublisherReview', 'enablePublisherBadgeDisplay', 'live_recaps', 'guest_live', 'live_waiting_room'],
  };
  const unread = featureFlagService.keys.filter(key => !isRead(key));
  expect(unread.toSorted()).toEqual(Object.values(ofFeaturesToCome).flat().toSorted());
});

test('every setter of a service is called, except by features to come', () => {
  const unused = sources.flatMap((source, at) =>
    [...source.matchAll(/^ {2}(set[A-Z]\w*)\(.*\): .*;$/gm)]
      .map(([, name = '']) => name)
      .filter(name => !sources.some((other, place) => place !== at && other.includes(name))),
  );
  // Nobody measures yet how much sound a line can carry.
  expect(unused).toEqual(['setAudioBandwidthBudget']);
});

test('every page event has a listener', () => {
  const events = [...all.matchAll(/new (?:Custom)?Event\(\s*('zuvan:[\w-]+'|\w+)/g)].map(([, name = '']) => name);
  // The demo hears from outside the pages when it is to begin anew.
  const listeners = [...sources, readFileSync('local/demo/startPage.ts', 'utf8')];
  const isHeard = (name: string) =>
    listeners.some(source => source.includes('addEventListener(') && source.includes(name));
  expect(events.filter(name => !isHeard(name))).toEqual([]);
});
