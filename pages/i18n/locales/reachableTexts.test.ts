import { globSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const files = globSync('{pages,ops-center}/**/*.{ts,tsx}', { exclude: ['**/*.test.*', 'pages/i18n/locales/**'] });
const code = files.map(file => readFileSync(file, 'utf8')).join('\n');
const find = (pattern: RegExp) => [...code.matchAll(pattern)].map(([, found = '']) => found);

const written = new Set(find(/'([^'\n]*)'/g));
/** Keys that are put together: `steps.${id}` may be any "steps.…". */
const templates = find(/`((?:[\w.-]|\$\{[^}`]+\})+)`/g)
  .map(template => template.replaceAll(/\$\{.+?\}/g, '*'))
  .filter(template => template.includes('*') && /\w{3}/.test(template));
const made = new RegExp(`^(${templates.join('|').replaceAll('.', '\\.').replaceAll('*', '[^.]+')})$`);
const groups = new RegExp(`^(${find(/createTextGroup\('\w+', '(\w+)'\)/g).join('|')})\\.`);
/** Services answer the codes that such keys end in. */
const ofCode = /\.[A-Z][A-Z_\d]+$/;

function isReached(key: string): boolean {
  const name = key.replace(groups, '');
  return (
    [key, name].some(text => written.has(text) || made.test(text)) ||
    ofCode.test(key) ||
    (name !== key && code.includes(name))
  );
}

test('every text has code that reaches it', () => {
  const catalogues = import.meta.glob<Record<string, object>>('./en/**/*.ts', { eager: true });
  const keys = Object.values(catalogues).flatMap(catalogue => Object.values(catalogue).flatMap(Object.keys));
  expect(keys).toContain('action.cancel');
  expect(keys.filter(key => !isReached(key))).toEqual([]);
});
