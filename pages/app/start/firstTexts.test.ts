import { globSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { firstEnglish } from '#i18n/locales/firstEnglish.ts';
import { laterEnglish } from '#i18n/locales/laterEnglish.ts';
import { runningEnglish } from '#i18n/locales/runningEnglish.ts';

const imports = /^(?!import type).*(?:from |import |import\()'([#.].+?\.tsx?)'/gm;
const texts = /(?:[Tt]ransl\w+|isMessageKey|createTextGroup)\(\s*'(\w+)'/g;

/** Everything that can run while `laterEnglish.ts` is missing. What imports it, like the workspace, has all texts. */
function filesBeforeWorkspace(): Map<string, string> {
  const sources = new Map<string, string>();
  function visit(file: string): void {
    if (sources.has(file)) return;
    const source = readFileSync(file, 'utf8');
    const found = [...source.matchAll(imports)].map(([, path = '']) => path);
    if (found.includes('#i18n/locales/laterEnglish.ts')) return;
    sources.set(file, source);
    for (const path of found) {
      visit(
        path.startsWith('#')
          ? path.replace(/^#(contract)?/, (_, host) => (host ? 'desktop/contract' : 'pages/'))
          : join(dirname(file), path),
      );
    }
  }
  for (const file of ['pages/app/boot/entry.tsx', ...globSync('pages/**/*.stage.ts')]) visit(file);
  return sources;
}

test('what stands before the workspace uses only texts that are there by then', () => {
  const sources = filesBeforeWorkspace();
  expect([...sources.keys()]).toContain('pages/account/screens/signIn/SignInForm.tsx');
  const { common = {}, ...others } = laterEnglish;
  expect(common).toHaveProperty(['action.back']);
  const isLater = (name: string) => name in others || name in runningEnglish;
  const missing = [...sources].flatMap(([file, source]) =>
    [
      ...[...source.matchAll(texts)].filter(([, name = '']) => isLater(name)),
      ...[...source.matchAll(/'([\w.]+)'/g)].filter(([, key = '']) => key in common && !(key in firstEnglish)),
    ].map(([, name]) => `${file}: ${name}`),
  );
  expect(missing).toEqual([]);
});

test('what everybody sees uses no texts that come only with the operations center or with an own business', () => {
  const theirs = ['pages/operator/**', 'pages/business/{owner,campaigns,categories,presentation}/**'];
  const reads = (file: string) =>
    [...readFileSync(file, 'utf8').matchAll(texts)].some(([, name = '']) => name in runningEnglish);
  expect(
    globSync(theirs)
      .filter(file => /\.tsx$/.test(file))
      .some(reads),
  ).toBe(true);
  expect(globSync('pages/**/*.{ts,tsx}', { exclude: [...theirs, 'pages/**/*.test.*'] }).filter(reads)).toEqual([]);
});
