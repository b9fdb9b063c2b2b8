/*
 * Checks how a script becomes dated lines: which day a heading means at a given moment, and what
 * indented rows add to the line above them.
 */
import { expect, test } from 'vitest';
import { parseScript } from './readScript.ts';

/**
 * Half past midnight at the very start of a week: last week's Saturday is two days back from here
 * and four from the Wednesday, yet the same date.
 */
const monday = new Date(2030, 0, 7, 0, 30);
const wednesday = new Date(2030, 0, 9, 18);

test.each([
  ['Saturday, last week', monday, new Date(2030, 0, 5, 9, 15)],
  ['Saturday, last week', wednesday, new Date(2030, 0, 5, 9, 15)],
  ['Tuesday, 3 weeks ago', wednesday, new Date(2029, 11, 18, 9, 15)],
  ['yesterday', wednesday, new Date(2030, 0, 8, 9, 15)],
  ['until 1 hour ago', wednesday, new Date(2030, 0, 9, 16, 45)],
])('"%s" on %s begins on %s', (day, now, expected) => {
  const [scene] = parseScript(`#tavern\n\n${day}\n09:15 ada: Hi\n09:30 ben to ada: Hello`, now);
  // With `until 1 hour ago` the last line is the anchor: 09:30 lands on 17:00, which puts the
  // first at 16:45.
  expect(scene?.lines.map(line => line.at)).toEqual([expected, new Date(expected.getTime() + 15 * 60_000)]);
});

test('what is indented belongs to the line above it', () => {
  const script = `
#tavern

yesterday
09:15 ada: Soup?
    With bread.
  picture: soup cat
  pinned
  👍 ben cem  ❤️ dora
  | 09:20 ben: Yes!
09:30 ben: Vote
  poll: Which soup?
    Lentils: ada ben`;
  // `toMatchObject` skips fields that aren't named, such as the dates, which here depend on the
  // real clock.
  expect(parseScript(script)[0]?.lines).toMatchObject([
    {
      text: 'Soup?\nWith bread.',
      pictures: ['soup', 'cat'],
      remarks: ['pinned'],
      reactions: [
        { emoji: '👍', by: ['ben', 'cem'] },
        { emoji: '❤️', by: ['dora'] },
      ],
      replies: [{ author: 'ben', text: 'Yes!' }],
    },
    { poll: { question: 'Which soup?', options: [{ text: 'Lentils', by: ['ada', 'ben'] }] } },
  ]);
});
