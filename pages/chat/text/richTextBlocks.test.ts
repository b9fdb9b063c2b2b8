/*
 * Checks how texts are cut into blocks of text, code and quotes, and when a text counts as rich at
 * all. Each case pairs a whole body with the exact list of blocks, including blanks and line
 * breaks that have to survive.
 */
import { expect, test } from 'vitest';
import { hasRichText, type RichTextBlock, richTextBlocks } from './richTextBlocks.ts';

const text = (words: string): RichTextBlock => ({ type: 'text', text: words });

// One word behind the fence is a language, so "Milk" is one, while "npm install" and "const x =
// 1;" become the first line of code. "__proto__" has to come out like any other word. A name below
// a quote is taken as its source, but "> — Ada" alone stays a quote, as there is nothing it could
// be the source of.
test.each<[string, RichTextBlock[]]>([
  ['\r\nfirst\r\n\r\n third \n\n', [text('first\n\n third ')]],
  ['a\n```\n  x\n\n```\nb', [text('a'), { type: 'code', code: '  x\n' }, text('b')]],
  [
    '```ts server.ts\nlet x;',
    [{ type: 'code', code: 'let x;', language: 'ts', languageLabel: 'TypeScript', fileName: 'server.ts' }],
  ],
  ['```Dockerfile\n```', [{ type: 'code', code: '', language: 'Dockerfile', languageLabel: 'Dockerfile' }]],
  ['```main.rs\n``` ', [{ type: 'code', code: '', language: 'rs', languageLabel: 'Rust', fileName: 'main.rs' }]],
  ['```const x = 1;\nlet y;\n```', [{ type: 'code', code: 'const x = 1;\nlet y;' }]],
  ['```print("hi")\n```', [{ type: 'code', code: 'print("hi")' }]],
  ['```npm install\n```', [{ type: 'code', code: 'npm install' }]],
  ['```Milk\nEggs', [{ type: 'code', code: 'Eggs', language: 'Milk', languageLabel: 'Milk' }]],
  ['```__proto__\nx', [{ type: 'code', code: 'x', language: '__proto__', languageLabel: '__proto__' }]],
  ['> be kind\n> — Ada ', [{ type: 'quote', text: 'be kind', cite: 'Ada' }]],
  ['> be kind\n-- Ada\nYes', [{ type: 'quote', text: 'be kind', cite: 'Ada' }, text('Yes')]],
  ['> — Ada', [{ type: 'quote', text: '— Ada' }]],
  ['>\n> \n— Ada\nrest', [text('rest')]],
  [
    '> one\n\n> two',
    [
      { type: 'quote', text: 'one' },
      { type: 'quote', text: 'two' },
    ],
  ],
  ['>:(\n```x```', [text('>:(\n```x```')]],
])('%j', (body, blocks) => expect(richTextBlocks(body)).toEqual(blocks));

// The marks must begin a line and have something behind them, so a face in a sentence, a lone ">"
// and an empty fence are all plain.
test.each([
  ['Look:\r\n> yes', true],
  ['Look:\n```ts', true],
  ['Well >:( and ```x```', false],
  ['>:(', false],
  ['>', false],
  ['```\n```', false],
])('%j has quotes or code: %s', (body, isRich) => expect(hasRichText(body)).toBe(isRich));
