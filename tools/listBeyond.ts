import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import ts from 'typescript';
import { isAgreedRefusal } from '../local/backend/core/agreedRefusals.ts';
import { loadModules } from '../local/backend/core/loadModules.ts';
import { findMarks, type Mark } from './findMarks.ts';

const folder = 'local/backend/modules';

/** By the names of their exports. */
const columnsOf = new Map<string, string[]>();
for (const one of await loadModules(folder)) {
  if (one.kind === 'procedure') columnsOf.set(one.name, Object.keys(one.args));
  if (one.kind === 'table') columnsOf.set(one.name, Object.keys(one.columns));
}

const read = (root: string, isWanted: RegExp) =>
  readdirSync(root, { recursive: true, encoding: 'utf8' })
    .filter(path => isWanted.test(path))
    .sort()
    .map(path => ({ path, text: readFileSync(join(root, path), 'utf8') }));

const pages = read('pages', /(?<!\.test|\.kit)\.tsx?$/)
  .map(({ text }) => text)
  .join('\n');
const knownWords = new Set(pages.match(/\b[A-Z][A-Z\d]*(?:_[A-Z\d]+)+\b/g));

/** Of the reasons that modules refuse something with, those that only pages and this backend know. */
const listReasons = (text: string): string[] =>
  [...new Set(text.match(/(?<=\b(?:fail|Refusal|refuse)\((?:\d+, )?')[A-Z\d_]+(?=')/g))].filter(
    word => knownWords.has(word) && !isAgreedRefusal(word),
  );

/** What a comment says that nobody has agreed on, and that this backend answers all the same. */
const listQuestions = (text: string): string[] =>
  text.replaceAll(/\s*\n\s*(?:\*|\/\/)\s*/g, ' ').match(/\bWhether [^.]* was never agreed\b[^.]*\./g) ?? [];

type PlacedMark = Mark & { readonly path: string };

const modules = read(folder, /(?<!\.test)\.ts$/).map(({ path, text }) => ({
  path,
  marks: findMarks(ts.createSourceFile(path, text, ts.ScriptTarget.Latest, true), columnsOf),
  reasons: listReasons(text),
  questions: listQuestions(text),
}));

const sayMark = ({ name, path }: PlacedMark) => `${name} (${path})`;

/** What a file marks of the same table, argument, body or reply stands in one line. */
function joinMarks(marks: readonly PlacedMark[]): string[] {
  const placeOf = ({ name }: Mark) => / (?:in replies|of|within)\b.*$/.exec(name)?.[0] ?? '';
  const places = Map.groupBy(marks, mark => placeOf(mark) && `${placeOf(mark)} (${mark.path})`);
  return [...places].flatMap(([place, those]) => {
    if (!place) return those.map(sayMark);
    const names = those.flatMap(one => one.name.slice(0, -placeOf(one).length).split(', '));
    return [...new Set(names)].join(', ') + place;
  });
}

/** Marks with the same sentence stand together below it. */
const sayMissed = (marks: readonly PlacedMark[]): string =>
  [...Map.groupBy(marks, ({ without }) => without)]
    .map(([sentence, those]) => [`- ${sentence}`, ...joinMarks(those).map(line => `  - ${line}`)].join('\n'))
    .join('\n');

console.log(`# What goes beyond the agreement with the hosted backend

The application is whole without any of it. Whoever runs that backend can bring it under these names, in the form that
the files below \`${folder}/\` give it, and people get what hangs on it. "Without it" tells what they meet until then.`);
for (const [area, own] of Map.groupBy(modules, ({ path }) => path.split('/')[0]!)) {
  const marks = own.flatMap(({ path, marks }) => marks.map(mark => ({ ...mark, path })));
  const others = marks.filter(({ without }) => !without);
  const reasons = new Set(own.flatMap(one => one.reasons));
  const pieces = [
    sayMissed(marks.filter(({ without }) => without)),
    others.length > 0 &&
      `What nobody misses by itself:\n\n${joinMarks(others)
        .map(line => `- ${line}`)
        .join('\n')}`,
    reasons.size > 0 && `Words that say more precisely why something was refused: ${[...reasons].join(', ')}.`,
  ].filter(Boolean);
  if (pieces.length) console.log(['', `## ${area}`, ...pieces].join('\n\n').slice(1));
}

const begins = [...pages.matchAll(/\bbegins: \[([^\]]+)\]/g)].flatMap(([, all]) => all!.match(/(?<=')[^',]+(?=')/g));
const questions = modules.flatMap(({ path, questions }) => questions.map(question => `- ${question} (${path})`));
console.log(`
## What else to compare

${questions.join('\n')}

## How notices are recognised

By how their \`source_event_id\` begins. With another one they show the title and the text that came with them: \`${begins.join('`, `')}\`.`);
