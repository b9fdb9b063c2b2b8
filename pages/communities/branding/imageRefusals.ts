import { createTextGroup } from '#i18n/translation/createTextGroup.ts';

/** The English texts are those that the branding service answers with. */
const copy = createTextGroup('community', 'imageRefusal');

const keys = ['wrongType', 'largeIcon', 'largeBanner', 'lostIcon', 'lostBanner'] as const;

/** Why a picture was refused, in the reader's language. What is rarer stays English. */
export function translateImageRefusal(message: string, language: string): string {
  const english = copy('en');
  const key = keys.find(key => english[key] === message);
  return key ? copy(language)[key] : message;
}
