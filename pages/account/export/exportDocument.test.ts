import { expect, test } from 'vitest';
import { validateDataExportDocument } from './exportDocument.ts';
import { exportedLists } from './exportedFields.ts';

const lists = Object.keys(exportedLists);
const each = (value: unknown) => Object.fromEntries(lists.map(name => [name, value]));
const whole = {
  schemaVersion: 1,
  exportId: 'export_1',
  requestedAt: '2026-01-01T10:00:00Z',
  generatedAt: '2026-01-01T10:00:01Z',
  expiresAt: null,
  profile: { id: 'ada', username: 'ada', email: 'ada@example.test' },
  ...each([]),
  emailPreferences: null,
  marketingPreferences: null,
  truncated: each(false),
};

test('an export holds what people wrote as they wrote it, and nothing that it doesn’t name', () => {
  const long = 'a\n'.repeat(750);
  const read = validateDataExportDocument({
    ...whole,
    ownMessages: [{ id: 1, body: long, client_message_id: long, author_ip: '127.0.0.1' }],
    emailPreferenceEvents: [{ id: 'e', changes: { optional_digest: true, support_updates: 'yes', other: true } }],
  });
  expect(read).toMatchObject({
    profile: { id: 'ada', username: 'ada' },
    ownMessages: [{ id: 1, body: long, client_message_id: 'a '.repeat(500) }],
    emailPreferenceEvents: [{ id: 'e', source: null, changes: { optional_digest: true } }],
  });
  expect(JSON.stringify(read)).not.toMatch(/127\.0\.0\.1|example\.test|"other"|"yes"/);
});

test.each<[what: string, wrong: object]>([
  ['a list that is too long', { follows: Array(5_001).fill({ id: 1 }) }],
  ['too many changes of advertising', { marketingPreferenceEvents: Array(1_001).fill({}) }],
  ['a row that is none', { savedMessages: ['text'] }],
  ['a list that is missing', { ageAppeals: undefined }],
  ['no word on what was cut', { truncated: { ...each(false), ageAppeals: undefined } }],
  ['preferences that are missing', { emailPreferences: undefined }],
  ['a name that is no file’s', { exportId: '../export' }],
  ['an end that is no time', { expiresAt: 'soon' }],
])('%s makes the whole export worthless', (_, wrong) => {
  expect(validateDataExportDocument(whole)).not.toBeNull();
  expect(validateDataExportDocument({ ...whole, ...wrong })).toBeNull();
});
