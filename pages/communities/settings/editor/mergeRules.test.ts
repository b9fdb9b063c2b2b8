import { expect, test } from 'vitest';
import { mergeRules } from './mergeRules.ts';

/** Each change stores all rules anew: the same words have another id then. */
const rules = (words: string, stored = '') =>
  words.split(' ').map(title => ({ id: `${stored}${title.toLowerCase()}`, title, body: 'Always', required: true }));
const before = rules('kind brief');
const written = (id: string, title: string) => before.map(rule => (rule.id === id ? { ...rule, title } : rule));

test.each([
  ['corrects one while somebody adds another', written('kind', 'Kind'), 'kind brief quiet', 'Kind brief quiet'],
  ['adds one while somebody corrects another', [...before, ...rules('quiet')], 'Kind brief', 'Kind brief quiet'],
  ['corrects the one that somebody corrects, too', written('kind', 'KIND'), 'Kind brief', 'Kind brief KIND'],
  ['sends once more what is published by now', written('kind', 'Kind'), 'Kind brief', 'Kind brief'],
  ['removes one while somebody removes the other', before.slice(0, 1), 'brief new', 'new'],
])('whoever %s takes nothing back', (_, now, published, merged) => {
  expect(mergeRules(before, now, rules(published, 'later-')).map(({ title }) => title)).toEqual(merged.split(' '));
});
