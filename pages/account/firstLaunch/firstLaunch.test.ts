import { expect, test } from 'vitest';
import type { FirstLaunchPurpose } from '#core/settings/firstLaunchPlan.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import '#i18n/locales/laterEnglish.ts';
import { type Circle, reachOf } from '../setup/reach.ts';
import { listFirstLaunchActions } from './listFirstLaunchActions.ts';
import { describeMedia } from './ready/summary.ts';

test.each<[FirstLaunchPurpose[], string]>([
  [[], 'feed messages communities create-community add-friend'],
  [['friends'], 'add-friend messages feed communities create-community'],
  [['work', 'gaming'], 'messages communities feed add-friend create-community'],
  [['communities', 'friends'], 'communities add-friend messages create-community feed'],
])('whoever is here for %j is first offered: %s', (purposes, actions) => {
  expect(listFirstLaunchActions(purposes).join(' ')).toBe(actions);
});

const t = createTranslator('firstLaunch', 'en');
const works = {
  permission: 'granted',
  setupStatus: 'ready',
  microphoneTestPassed: true,
  outputDevices: [],
  selectedOutputId: 'default',
} as const;
const seen = { cameraPermission: 'granted', error: null, attempted: true, passed: true, skipped: false } as const;

test.each([
  ['Tested', {}],
  ['Microphone, Camera: Tested · Screen sharing: Skipped', { screen: 'skipped' }],
  // It was heard before somebody forbade it.
  ['Microphone: Blocked! · Camera, Screen sharing: Tested', { sound: { ...works, permission: 'denied' } }],
  [
    'Microphone, Camera, Screen sharing: Tested · Speakers: Not available!',
    { sound: { ...works, selectedOutputId: 'headset' } },
  ],
  [
    'Microphone: Not available! · Camera: Skipped · Screen sharing: Tested',
    {
      sound: { ...works, setupStatus: 'unavailable' },
      camera: { ...seen, cameraPermission: 'denied', passed: false, skipped: true },
    },
  ],
] as const)('the summary says of the devices: %s', (words, changes) => {
  const facts = describeMedia({ sound: works, camera: seen, screen: 'passed', ...changes }, t);
  expect(facts.map(({ text, tone }) => (tone === 'broken' ? `${text}!` : text)).join(' · ')).toBe(words);
});

test('friends see what others don’t, and need no request', () => {
  const reach = {
    requests: 'community_members',
    messages: 'friends',
    profile: 'shared_communities',
    isOnlineShown: true,
  };
  const open = (circle: Circle) =>
    Object.entries(reachOf(circle, reach as never)).flatMap(([deed, isOpen]) => (isOpen ? deed : []));
  expect((['everyone', 'communities', 'friends'] as const).map(open)).toEqual([
    [],
    ['canSee', 'canAsk', 'isOnline'],
    ['canSee', 'canWrite', 'isOnline'],
  ]);
});
