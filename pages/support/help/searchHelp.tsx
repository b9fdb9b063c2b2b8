/*
 * Offers help topics as results in the palette, each of which opens the help screen at its topic.
 * The typed words are compared with a topic's title and search words only, while the help screen's
 * own search also looks at summaries and steps.
 */
import { fitWords, toPlainWords } from '#core/identifiers/fitWords.ts';
import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { PaletteSource } from '#shell/surfaces/paletteSources.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { helpSupportCopy } from '../texts/helpSupportCopy.ts';
import { helpTopics } from './helpTopics.ts';

/** Each word has to begin one of the topic's: whoever searches the whole application mostly wants something else. */
const leastFit = 2;

/** Lets the palette find help. */
export const searchHelp: PaletteSource = async (query, _, { navigation }) => {
  // No hook can be used outside a component, so the language is asked for on each search. Its
  // texts must be loaded before the translator is used.
  const locale = localizationService.getLanguage();
  await helpSupportCopy.load(locale);
  const t = helpSupportCopy.createTranslator(locale);
  const words = toPlainWords(query).split(' ').filter(Boolean);
  const found = helpTopics.flat().flatMap(({ id, icon }) => {
    const label = t(`topic.${id}.title`);
    const names = [label, t(`topic.${id}.words`)].map(toPlainWords);
    return fitWords(words, names) < leastFit
      ? []
      : {
          id: `help-${id}`,
          group: createTranslator('navigation', locale)('nav.helpSupport.label'),
          label,
          detail: t(`topic.${id}.summary`),
          start: <Icon name={icon} size={18} />,
          run: () => void navigation.open({ view: 'support', topic: id }),
        };
  });
  // Finding nothing is a success with an empty list, not a failure.
  return { ok: true, data: found };
};
