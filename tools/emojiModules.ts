import type { Plugin } from 'vite';
import { SUPPORTED_UI_LANGUAGES } from '../desktop/contract/languages.ts';
import { readEmojiData, readEmojiWords } from './emojiData.ts';

/** As a text, which the engine reads faster than a program. */
const writeModule = (name: string, value: unknown) =>
  `export const ${name} = JSON.parse(${JSON.stringify(JSON.stringify(value))})`;

/** English and Turkish words stand in the table. */
const languages = SUPPORTED_UI_LANGUAGES.filter(language => language !== 'en' && language !== 'tr');

/** Offers the emojis as modules: what drawing a text needs, and apart from it the words of the picker. */
export function emojiModules(): Plugin {
  let data: ReturnType<typeof readEmojiData> | undefined;
  const modules: Record<string, () => string> = {
    'virtual:emoji-keys': () => writeModule('emojiKeys', [...data!.pictures.keys()].join(' ')),
    'virtual:emoji-table': () => writeModule('emojiTable', data!.table),
    ...Object.fromEntries(
      languages.map(language => [
        `virtual:emoji-words/${language}`,
        () => writeModule('emojiWords', readEmojiWords(data!.table, language)),
      ]),
    ),
  };
  return {
    name: 'emoji-modules',
    resolveId: id => (id in modules ? `\0${id}` : undefined),
    load(id) {
      const write = modules[id.slice(1)];
      if (!write) return;
      data ??= readEmojiData();
      return write();
    },
  };
}
