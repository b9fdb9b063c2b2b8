import { legalConfig } from '#core/config/legalConfig.ts';
import { toPlainWords } from '#core/identifiers/fitWords.ts';
import type { HelpTranslator } from '../texts/helpSupportCopy.ts';
import { type HelpTopic, helpTopics } from './helpTopics.ts';

const addresses = { email: legalConfig.contactEmail, website: new URL(legalConfig.website).host };

export const stepsOf = (t: HelpTranslator, { id }: HelpTopic): readonly string[] =>
  t(`topic.${id}.steps`, addresses).split('\n');

/** Inside other words these would be found everywhere. */
const longestShortWord = 3;

/**
 * The topics that hold most of the words that were typed, since people describe what's wrong in words of their own. What
 * a topic is about goes before what its steps mention.
 */
export function findTopics(t: HelpTranslator, query: string): readonly HelpTopic[] {
  const all = helpTopics.flat();
  const words = toPlainWords(query).split(' ').filter(Boolean);
  if (!words.length) return all;
  // The last one may only have begun.
  const terms = words.map((word, index) => {
    if (word.length > longestShortWord) return word;
    return index === words.length - 1 ? ` ${word}` : ` ${word} `;
  });

  function holdMost(textOf: (topic: HelpTopic) => string): readonly HelpTopic[] {
    const counted = all.map(topic => {
      const text = ` ${toPlainWords(textOf(topic))} `;
      return { topic, held: terms.filter(term => text.includes(term)).length };
    });
    const most = Math.max(...counted.map(({ held }) => held));
    return most ? counted.flatMap(({ topic, held }) => (held === most ? topic : [])) : [];
  }
  const about = holdMost(({ id }) => `${t(`topic.${id}.title`)} ${t(`topic.${id}.summary`)} ${t(`topic.${id}.words`)}`);
  return about.length ? about : holdMost(topic => stepsOf(t, topic).join(' '));
}
