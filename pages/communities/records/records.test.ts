import { expect, test } from 'vitest';
import { communitySlugs } from '#core/identifiers/communitySlugs.ts';
import { normalizeChannelName } from './channelRecord.ts';
import { isCommunityKind } from './communityKind.ts';
import { type CommunityRow, mapCommunityRow } from './communityRecord.ts';
import {
  defaultCommunityTypeSettings,
  isCanonicalCommunityTypeSettings,
  normalizeCommunityTypeSettings,
} from './communityTypeSettings.ts';
import { mapRoleRow } from './roleRecord.ts';

const row: CommunityRow = {
  id: 'c1',
  owner_id: null,
  name: 'Night Waves',
  description: null,
  icon_url: null,
  accent_color: '#007571',
  visibility: 'public',
  public_read_enabled: true,
  rules_enabled: false,
  rules_version: '1',
  created_at: '2026-01-01T00:00:00Z',
  updated_at: '2026-01-01T00:00:00Z',
};

test('reads communities of a backend without kinds as text communities with defaults', () => {
  communitySlugs.remember('c1', 'night-waves');
  expect(mapCommunityRow(row)).toMatchObject({
    kind: 'text',
    bannerUrl: null,
    defaultNotificationLevel: 'mentions',
    typeSettings: defaultCommunityTypeSettings('text'),
    discoveryListed: false,
    discoveryCategory: null,
    discoveryJoinPolicy: 'open',
    publicSlug: 'night-waves',
  });
  expect(() => mapCommunityRow({ ...row, kind: 'Text' })).toThrow('Community row contains an invalid kind.');
  expect([isCommunityKind('podcast'), isCommunityKind('Radio'), isCommunityKind(''), isCommunityKind(null)]).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

const text = defaultCommunityTypeSettings('text');
const radio = defaultCommunityTypeSettings('radio');

test.each([
  ['text', { ...text, maxMessageLength: 249 }, { maxMessageLength: 4_000 }, false],
  ['text', { ...text, maxMessageLength: 300.7 }, { maxMessageLength: 300 }, false],
  ['text', { ...text, maxMessageLength: 250 }, { maxMessageLength: 250 }, true],
  ['text', { reactionsEnabled: false, ...text }, text, false],
  ['text', { ...text, extra: 1 }, text, false],
  ['text', radio, text, false],
  ['text', null, text, false],
  ['radio', { ...radio, scheduleTimezone: 'x'.repeat(65) }, { scheduleTimezone: 'UTC' }, false],
  ['radio', { ...radio, scheduleTimezone: ' Europe/Istanbul ' }, { scheduleTimezone: 'Europe/Istanbul' }, false],
  ['radio', { ...radio, listenerRules: `${'x'.repeat(499)}😀` }, { listenerRules: 'x'.repeat(499) }, false],
  ['podcast', { ...defaultCommunityTypeSettings('podcast'), defaultPublisherRole: 'owner' }, {}, true],
] as const)('settings of a %s community: %j', (kind, stored, expected, isCanonical) => {
  expect(normalizeCommunityTypeSettings(kind, stored)).toMatchObject(expected);
  expect(isCanonicalCommunityTypeSettings(kind, stored)).toBe(isCanonical);
});

test.each([
  [' Genel  Sohbet ', 'genel-sohbet'],
  ['a -- b', 'a-b'],
  ['Çay Ocağı', 'cay-ocagi'],
  ['Probenraum Süd', 'probenraum-sud'],
  ['Łódź i Żagle', 'lodz-i-zagle'],
  ['Київ', 'kiiv'],
  ['Χορός', 'choros'],
  ['東', ''],
  ['!!', ''],
  ['x'.repeat(100), 'x'.repeat(80)],
])('a channel typed as "%s" is called "%s"', (typed, name) => expect(normalizeChannelName(typed)).toBe(name));

test('a role grants what is exactly true, also what this version does not know', () => {
  const role = mapRoleRow({
    id: 'r1',
    name: 'Guide',
    color: '#007571',
    level: 20,
    permissions: { viewChannel: true, sendMessages: 'yes', flyRockets: true },
    system_key: null,
    is_default: false,
  });
  expect(role).toMatchObject({
    capabilities: ['viewChannel', 'flyRockets'],
    permissionsVersion: 2,
    displayOrder: 2_000,
  });
  expect(role.permissionValues).toEqual({ viewChannel: true, sendMessages: false, flyRockets: true });
});
