import { readFileSync } from 'node:fs';
import { afterEach, expect, test } from 'vitest';

const sheet = readFileSync('pages/ui/tokens/forcedColors.css', 'utf8');
const rules = Array.from(sheet.matchAll(/([^{};]+)\{([^{}]*)\}/g), ([, selector, style]) => ({ selector, style }));

afterEach(() => document.body.replaceChildren());

test.each([
  ['the current page', '<button aria-current="true"></button>', true],
  ['another page', '<button aria-current="false"></button>', false],
  ['a field with the focus', '<span class="ui-input"><input autofocus></span>', true],
  ['a field without it', '<span class="ui-input"><input></span>', false],
])('where the system chooses the colours, an edge marks what is chosen: %s', (_, html, isMarked) => {
  document.body.innerHTML = html;
  document.querySelector<HTMLElement>('[autofocus]')?.focus();
  const marks = rules.filter(({ style }) => style!.includes('solid Highlight'));
  expect(marks.some(({ selector }) => document.body.firstElementChild!.matches(selector!.trim()))).toBe(isMarked);
});
