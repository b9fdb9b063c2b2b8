import { expect, test } from 'vitest';
import type { UiLanguageCode } from '#contract/languages.ts';
import { sampleBackend } from '#core/backend/sampleBackend.ts';
import { bringLanguage } from '#i18n/locales/bringLanguage.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { openSmallWorld } from '#local/backend/world/openSmallWorld.ts';
import { small, smallPeople } from '#local/backend/world/smallWorld.ts';
import { sampleCommunity } from '../rules/sampleCommunity.ts';
import { type AuditLogEntry, normalizeAuditEntry } from './auditEntry.ts';
import { createAuditLogService } from './auditLogService.ts';
import { filterEntries, makeFindable, noFilter } from './log/filterEntries.ts';
import { recordAuditEntry } from './recordAuditEntry.ts';
import { redactText } from './redactText.ts';

const entry: AuditLogEntry = {
  id: 'first',
  communityId: 'sky',
  actorId: 'ada',
  actionType: 'channel_create',
  targetType: 'channel',
  createdAt: '2026-03-01T12:00:00.000Z',
};

const texts = (language: UiLanguageCode) => ({
  t: createTranslator('community', language),
  tMessaging: createTranslator('messaging', language),
});

test.each([
  ['Rotated token=abc123; see the wiki', 'Rotated token=[REDACTED]; see the wiki'],
  ['Sent BEARER abc.def-1 along', 'Sent BEARER [REDACTED] along'],
  ['authorization: Bearer abc.def, done', 'authorization: [REDACTED], done'],
  ['two\r\n\tlines', 'two lines'],
  ['\u0000\u0007', ''],
  ['My password: hunter2, he said', 'My password: [REDACTED], he said'],
  ['api-key=1234;next', 'api-key=[REDACTED];next'],
  ['the secret is out', 'the secret is out'],
  [`${'x'.repeat(499)}👋`, 'x'.repeat(499)],
  ['x'.repeat(600), 'x'.repeat(500)],
])('writes down %j as %j', (text, written) => expect(redactText(text, 500)).toBe(written));

test.each([
  ['a b/c', 'a-b-c'],
  ['   ', 'unknown-target'],
  ['', undefined],
])('a target called %j becomes %j', (targetId, kept) =>
  expect(normalizeAuditEntry({ ...entry, targetId }).targetId).toBe(kept),
);

const world = openSmallWorld();

test('whoever may see the log finds what others did, and can take it along', async () => {
  const created = { actionType: 'channel_create', targetType: 'channel', targetId: small.general } as const;
  await recordAuditEntry(world.dora, { ...created, communityId: small.community, reason: 'secret=42' });
  const open = (name: 'ada' | 'ben') => createAuditLogService(sampleBackend(world[name]));
  const log = await open('ada').list(small.community);
  if (!log.ok) throw new Error(log.error.code);
  expect(log.data).toMatchObject([{ ...created, actorId: smallPeople.dora.id, reason: 'secret=[REDACTED]' }]);
  expect(await open('ben').list(small.community)).toEqual({ ok: true, data: [] });

  const unreadable = { ...entry, createdAt: 'soon' };
  const file = JSON.parse(open('ada').exportJson(Array.from({ length: 6000 }, () => unreadable)));
  expect(file).toMatchObject({ formatVersion: 1, recordCount: 5000 });
  expect(file.records[4999]).toEqual({ ...entry, createdAt: '1970-01-01T00:00:00.000Z' });
});

test('entries are found by who, what and when', () => {
  const week = 7 * 86_400_000;
  const now = Date.parse(entry.createdAt) + week;
  const invited = {
    ...entry,
    id: 'second',
    actionType: 'invite_create',
    targetType: 'user',
    targetId: 'linus',
  } as const;
  const created = { ...entry, targetId: 'welcome' };
  const find = (filter: Partial<typeof noFilter>, at = now) =>
    filterEntries(makeFindable([created, invited], sampleCommunity(), texts('en')), { ...noFilter, ...filter }, at).map(
      ({ id }) => id,
    );
  expect(find({ actor: ' ADA ' })).toEqual(['first', 'second']);
  expect(find({ actor: 'grace' })).toEqual([]);
  expect(find({ target: 'linus' })).toEqual(['second']);
  expect(find({ action: 'channel_create' })).toEqual(['first']);
  expect(find({ target: 'Welcome' })).toEqual(['first']);
  expect([find({ range: '7' }).length, find({ range: '7' }, now + 1).length]).toEqual([2, 0]);
});

test('a role is found by the name that the log shows', async () => {
  await bringLanguage('de');
  const community = sampleCommunity();
  const changes = community.roles.map(({ id }) => ({ ...entry, id, targetType: 'role', targetId: id }));
  const findable = makeFindable(changes, community, texts('de'));
  const found = filterEntries(findable, { ...noFilter, target: 'Mitglied' });
  expect(found.map(({ id }) => id)).toEqual(['sky-member-role']);
});
