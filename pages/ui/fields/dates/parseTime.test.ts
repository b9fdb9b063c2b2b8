import { expect, test } from 'vitest';
import { parseTime } from './parseTime.ts';

test.each([
  ['18:30', 18, 30],
  ['1830', 18, 30],
  ['830 pm', 20, 30],
  ['9.05', 9, 5],
  ['20 h 30', 20, 30],
  ['6', 6, 0],
  ['6 pm', 18, 0],
  ['3pm', 15, 0],
  ['6h30', 6, 30],
  ['12:15 AM', 0, 15],
  ['12:15 PM', 12, 15],
  ['6.30 p. m.', 18, 30],
  ['7:00 ÖS', 19, 0],
  ['12:15 ÖÖ', 0, 15],
  ['18:30 Uhr', 18, 30],
  ['12 Uhr', 12, 0],
])('reads %s', (text, hour, minute) => {
  expect(parseTime(text, 'tr')).toEqual({ hour, minute });
});

test.each(['', 'noon', '25:00', '12:75', '8 Uhr 30'])('refuses "%s"', text => {
  expect(parseTime(text, 'en')).toBeNull();
});

test.each([
  ['en', '8 in the evening'],
  ['en', '8 tonight'],
  ['de', '8 Uhr abends'],
  ['fr', "3 h de l'après-midi"],
  ['it', '8 della sera'],
  ['ru', '8 вечера'],
])('in %s, "%s" isn’t read as the morning', (locale, text) => {
  expect(parseTime(text, locale)).toBeNull();
});
