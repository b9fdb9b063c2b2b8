/*
 * Tries the rules of a plan from single values up to the store. Most tables start from one valid
 * object, change a member or two and compare the answer, written as one line of fault names. The
 * last tests run the store on a device storage made for each of them, and open a second store on
 * it to see what was really kept.
 */
import { describe, expect, it, test } from 'vitest';
import { createDeviceStorage } from '#core/storage/sampleStorage.ts';
import { defaultExperiment } from './calendar.ts';
import { buildUtm } from './campaignLink.ts';
import type { Checked } from './checked.ts';
import { moneyToCents, splitRevenue, sumBudget, validateBudget } from './money.ts';
import { evaluateObservation } from './observations.ts';
import { openPlanFile, sanitizeCenterSnapshot, toPlanFile } from './planFile.ts';
import { createPlanStore } from './planStore.ts';
import { validateRecord } from './records.ts';
import { seedRecords } from './seeds.ts';

/**
 * Joining leaves an empty place where no entry is named, and trim removes it: a bad title reads
 * "title" from validateRecord and "record title" from a plan file.
 */
const answer = (checked: Checked<unknown>) =>
  checked.ok ? 'ok' : [checked.within, ...checked.faults].join(' ').trim();
/**
 * Longer than the widest limit of a record, which is 6000.
 */
const long = 'a'.repeat(7000);

const record = {
  id: 'OPS-1',
  title: 'Write',
  owner: 'Ada',
  nextStep: 'Ask',
  program: 'all',
  stage: 'ai',
  status: 'REVIEW',
};
// Faults come in the order in which they are found, each once: three texts that are too long give
// a single textLength. An unknown member ends the check at once, so the empty title beside it
// isn't named. An owner of null counts as empty, not as a wrong type.
it.each<[change: object, answer: string]>([
  [{}, 'ok'],
  [{ extra: 1, title: '' }, 'entry'],
  [{ title: long, notes: long, evidence: long }, 'textLength'],
  [{ title: ' ', owner: null, nextStep: '' }, 'title owner nextStep'],
  [{ notes: `password: "${'x'.repeat(8)}"` }, 'secret'],
  [{ id: '-1', stage: 'party' }, 'id choice'],
  [{ dueDate: '2026-02-30' }, 'date'],
  [{ updatedAt: '2026-11-14T10:00:00+03:00' }, 'ok'],
  [{ updatedAt: '2026-11-14T10:00Z' }, 'time'],
  [{ status: 'PASS', owner: 'ATANMADI' }, 'passEvidence passOwner'],
  [{ status: 'PASS', evidence: 'Seen' }, 'ok'],
])('a record with %j: %s', (change, expected) =>
  expect(answer(validateRecord({ ...record, ...change }))).toBe(expected),
);

describe('money', () => {
  // A single decimal is filled up, so 12,5 is 12 lira and 50 kuruş. Refused are a separator for
  // thousands, thirteen digits, and 0.1 + 0.2, which is written 0.30000000000000004 and so has
  // more than two decimals.
  it.each([
    ['12,5', 1250],
    [' 12.50 ', 1250],
    [12.5, 1250],
    ...['12.', '.5', '1.234,5', '-5', '1e3', '1234567890123', 0.1 + 0.2, null].map(amount => [amount, undefined]),
  ])('reads %j as %j kuruş', (amount, kurus) => expect(moneyToCents(amount)).toBe(kurus));

  // The platform's 30 percent are rounded down: of 3333 kuruş they would be 999.9, so it keeps 999
  // and 2334 go to the creators.
  it.each([
    ['100', 7000, 3000],
    ['33.33', 2334, 999],
    ['0.01', 1, 0],
    ['0', 0, 0],
  ])('shares %s lira', (amount, publisher, platform) => expect(splitRevenue(amount)).toEqual({ publisher, platform }));

  it('is planned up to a limit', () => {
    const drafts = [
      { name: 'Spring', amount: '199999.99' },
      { name: 'More', amount: '0.01' },
    ];
    // 19,999,999 and 1 kuruş make exactly the limit of 20,000,000, which is still allowed; the
    // next kuruş is too much.
    expect([answer(validateBudget(drafts)), sumBudget(drafts).remaining]).toEqual(['ok', 0]);
    expect(answer(validateBudget([...drafts, { name: 'Too much', amount: '0,01' }]))).toBe('budgetLimit');
    expect(answer(validateBudget([{ name: 'Nothing', amount: 0 }]))).toBe('amount');
  });
});

// A calendar ends 13 days after its start. 2100 is no leap year, so its 29 February is no day to
// start on.
it.each([
  ['2199-12-18', '2199-12-31'],
  ['2024-02-29', '2024-03-13'],
  ...['2199-12-19', '1999-12-31', '2100-02-29', ''].map(start => [start, undefined]),
])('a calendar from %s ends on %s', (start, end) => expect(defaultExperiment(start)?.at(-1)?.date).toBe(end));

/**
 * The campaign "emails" passes because a personal word counts only when it stands whole between
 * hyphens, underscores or the ends.
 */
const parts = { source: 'Spring  Sale', medium: 'social', campaign: 'emails', content: '' };
// The length is measured before trimming: one letter and 80 spaces are 81 characters, though only
// "a" would remain.
it.each<[change: Partial<typeof parts>, answer: string]>([
  [{ source: 'summer__sale' }, 'linkSyntax'],
  [{ source: '-sale' }, 'linkSyntax'],
  [{ medium: '' }, 'linkSyntax'],
  [{ campaign: 'user_id-test' }, 'linkSyntax'],
  [{ campaign: 'newsletter-email' }, 'linkSyntax'],
  [{ source: `a${' '.repeat(80)}` }, 'linkLength'],
])('a link with %j: %s', (change, expected) => expect(answer(buildUtm({ ...parts, ...change }))).toBe(expected));

test('a link names where its visitors come from', () => {
  const link = buildUtm(parts);
  // Two spaces became one hyphen, and the empty content is left out. A refused link would give
  // false here and fail.
  expect(link.ok && new URL(link.data).search).toBe('?utm_source=spring-sale&utm_medium=social&utm_campaign=emails');
});

const period = { periodStart: '2026-11-14', periodEnd: '2026-11-14' };
const observation = {
  id: 'OBS-1',
  stage: 'registration',
  value: 0,
  kind: 'reported',
  status: 'REVIEW',
  scope: 'aggregate',
  ...period,
  source: 'Meta Business Suite',
  evidence: 'Seen',
  owner: 'Ada',
};
// Evidence is asked for before the source is judged, so the last case answers passEvidence
// although its source would be refused for a verified registration.
it.each<[change: object, answer: string]>([
  [{}, 'ok'],
  [{ value: -1 }, 'value'],
  [{ value: Number.POSITIVE_INFINITY }, 'value'],
  [{ value: Number.NaN }, 'value'],
  [{ scope: 'person' }, 'choice'],
  [{ periodEnd: '2026-11-13' }, 'period'],
  [{ status: 'PASS' }, 'passValue'],
  [{ kind: 'verified', status: 'PASS' }, 'provider'],
  [{ kind: 'verified', status: 'PASS', stage: 'reach' }, 'ok'],
  [{ kind: 'verified', evidence: '' }, 'passEvidence'],
])('a measurement with %j: %s', (change, expected) =>
  expect(answer(evaluateObservation({ ...observation, ...change }))).toBe(expected),
);

describe('a plan file', () => {
  const days = defaultExperiment() ?? [];
  const plan = toPlanFile({
    records: seedRecords,
    budgetDrafts: [{ name: ' A ', amount: '1,5' }],
    experiment: days,
    observations: [],
  });
  // One more than a plan may hold; without its first entry it is exactly full.
  const many = Array.from({ length: 301 }, (_, at) => ({ ...record, id: `OPS-${at}` }));

  // A calendar of null is present and therefore checked, not treated as missing. The moved day
  // should have been 2026-11-16, two days after the first. A record given twice answers without
  // "record" before it, since neither entry is wrong by itself.
  it.each<[what: string, change: object, answer: string]>([
    ['as it is written', {}, 'ok'],
    ['with a log', { audit: [] }, 'file'],
    ['of another version', { version: '1' }, 'version'],
    ['with 300 records', { records: many.slice(1) }, 'ok'],
    ['with 301 records', { records: many }, 'records'],
    ['with a record twice', { records: [record, record] }, 'duplicate'],
    ['with a broken record', { records: [{ ...record, title: '' }] }, 'record title'],
    ['with no calendar', { experiment: null }, 'calendar'],
    ['with a shorter calendar', { experiment: days.slice(1) }, 'calendar'],
    ['with a day moved', { experiment: days.with(2, { ...days[2]!, date: '2026-12-01' }) }, 'calendar'],
    ['with a bell in a title', { experiment: days.with(2, { ...days[2]!, title: 'Ring\u0007' }) }, 'text'],
    ['with an unknown measurement', { observations: [{ ...observation, stage: 'fame' }] }, 'observation choice'],
  ])('%s', (_, change, expected) => expect(answer(sanitizeCenterSnapshot({ ...plan, ...change }))).toBe(expected));

  it('brings what was written in one form', () => {
    const opened = sanitizeCenterSnapshot(plan);
    // The amount went in as the text 1,5 and comes back as a number; a missing date comes back as
    // an empty one.
    expect(opened.ok && opened.data.budgetDrafts).toEqual([{ name: 'A', amount: 1.5, date: '' }]);
  });

  it('has a size up to which it is read', async () => {
    const open = async (size: number) => openPlanFile(new File([' '.repeat(size)], 'plan.json'));
    // A file of exactly 1 MiB passes the size check and fails only as JSON, since it holds nothing
    // but spaces. One byte more is refused before it is read.
    expect(await open(1024 ** 2)).toBe('unreadable');
    expect(await open(1024 ** 2 + 1)).toMatchObject({ faults: ['fileSize'] });
  });
});

test('a change that the computer does not keep changes nothing', () => {
  const device = createDeviceStorage();
  // The flag is looked up at each call, so it can turn the storage full after the first save.
  const storage = { ...device, writeJson: (key: string, value: unknown) => !isFull && device.writeJson(key, value) };
  let isFull = false;
  const store = createPlanStore('plan', storage);
  expect(store.save({ records: [] }, { message: 'Emptied' })).toBe(true);
  isFull = true;
  expect(store.save({ records: seedRecords }, { message: 'Filled' })).toBe(false);
  // The open store and one newly read from the same storage must agree, so neither memory nor
  // storage took the second change.
  for (const { getSnapshot } of [store, createPlanStore('plan', storage)])
    expect(getSnapshot()).toMatchObject({ records: [], audit: [{ message: 'Emptied' }] });
});

test('a stored plan that can’t be read lies apart, as it was, until somebody has taken it along', () => {
  const storage = createDeviceStorage();
  // Valid JSON with one record too many, so the rules refuse it and not the parser.
  const records = Array.from({ length: 301 }, (_, at) => ({ ...record, id: `OPS-${at}` }));
  const stored = JSON.stringify({ version: 1, records });
  storage.write('plan', stored);
  // Creating the store moves the old text away, which leaves the key free for this save.
  expect(createPlanStore('plan', storage).save({ budgetDrafts: [] }, { message: 'Begun anew' })).toBe(true);
  const store = createPlanStore('plan', storage);
  expect([store.unread.getSnapshot(), store.getSnapshot().audit]).toMatchObject([stored, [{ message: 'Begun anew' }]]);
  store.forgetUnread();
  expect(createPlanStore('plan', storage).unread.getSnapshot()).toBeUndefined();
});

test('a plan that can’t be read is not written over while there is no room to put it apart', () => {
  const device = createDeviceStorage();
  device.write('plan', '{"version":2}');
  // The old text can't be put apart and so stays under its key. Finding it there, save answers
  // false before it writes anything.
  const store = createPlanStore('plan', { ...device, write: () => false });
  expect(store.save({ records: [] }, { message: 'Begun anew' })).toBe(false);
  expect(device.read('plan')).toBe('{"version":2}');
});
