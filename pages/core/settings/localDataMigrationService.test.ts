import { afterEach, expect, test, vi } from 'vitest';
import { createLocalDataMigrationService } from './localDataMigrationService.ts';

const manifest = 'zuvan:local-data-schema:v2';
const drafts = 'zuvan.messageDrafts.v1';
const remoteConfig = 'zuvan.remoteConfig.v1';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

function open(stored: Record<string, string> = {}) {
  const items = new Map(Object.entries(stored));
  vi.stubGlobal('localStorage', {
    get length() {
      return items.size;
    },
    key: (index: number) => [...items.keys()][index] ?? null,
    getItem: (key: string) => items.get(key) ?? null,
    setItem: (key: string, text: string) => items.set(key, text),
    removeItem: (key: string) => items.delete(key),
  });
  const getSettings = vi.fn();
  const read = (key: string) => JSON.parse(items.get(key) ?? 'null');
  return { items, read, getSettings, migration: createLocalDataMigrationService({ getSettings }) };
}

test('runs every step once', () => {
  const { items, getSettings, migration } = open({ 'zuvan:image-cache:v0': 'old' });
  const result = { ok: true, toVersion: 2, resetScopes: [], backupKeys: [] };
  const migratedScopes = ['settings', 'drafts', 'cache'];
  expect(migration.migrateOnStartup()).toEqual({ ...result, fromVersion: 0, migratedScopes });
  expect([...items.keys()]).toEqual([manifest]);
  expect(migration.migrateOnStartup()).toEqual({ ...result, fromVersion: 2, migratedScopes: [] });
  expect(getSettings).toHaveBeenCalledOnce();
  expect(migration.getStatus()).toMatchObject({ manifestSchemaVersion: 2, lastMigrationOk: true });
});

test('keeps drafts, whoever wrote them and wherever they belong', () => {
  const updatedAt = '2025-06-14T07:05:00.000Z';
  const { read, migration } = open({
    [drafts]: JSON.stringify({
      'dm:conversation': { text: 'hello', updatedAt, ownerUserId: 'ada' },
      'aurora:general': { text: 'x'.repeat(5_000), updatedAt: 'never' },
      'community:aurora:channel:news': { text: ' ', updatedAt },
      somewhere: { text: 'lost', updatedAt },
    }),
  });
  migration.migrateOnStartup();
  expect(read(drafts)).toEqual({
    'dm:conversation': { text: 'hello', updatedAt, ownerUserId: 'ada' },
    'community:aurora:channel:general': { text: 'x'.repeat(4_000), updatedAt: '1970-01-01T00:00:00.000Z' },
  });
});

test.each([
  [drafts, '["text"]', 'drafts'],
  [remoteConfig, '{"schemaVersion":2,"cachedAt":1}', 'cache'],
  [manifest, '{"schemaVersion":3}', 'manifest'],
  [manifest, '{', 'manifest'],
])('puts an unreadable %s aside', (key, text, scope) => {
  const { items, migration } = open({ [key]: text });
  const { ok, resetScopes, migratedScopes, backupKeys } = migration.migrateOnStartup();
  expect([ok, resetScopes]).toEqual([true, [scope]]);
  expect(migratedScopes).toHaveLength(scope === 'manifest' ? 3 : 2);
  expect(backupKeys.map(backup => items.get(backup))).toEqual([text]);
});

test('keeps the five newest backups', () => {
  const { items, migration } = open();
  for (let day = 1; day <= 7; day++) {
    vi.setSystemTime(new Date(2025, 5, day));
    items.delete(manifest);
    items.set(drafts, String(day));
    migration.migrateOnStartup();
  }
  const kept = [...items].filter(([key]) => key.startsWith('zuvan:local-data-backup')).map(([, text]) => text);
  expect(kept).toEqual(['3', '4', '5', '6', '7']);
});

test('a version that never was, or a step that fails, is reported', () => {
  expect(open({ [manifest]: '{"schemaVersion":-1}' }).migration.migrateOnStartup().ok).toBe(false);
  const { migration, getSettings, read } = open();
  getSettings.mockImplementation(() => {
    throw new Error('broken');
  });
  expect(migration.migrateOnStartup()).toMatchObject({ ok: false, resetScopes: ['manifest'] });
  expect(read(manifest)).toMatchObject({ schemaVersion: 2, ok: false });
});
