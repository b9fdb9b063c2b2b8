import { localizationService } from '#i18n/languages/localizationService.ts';
import { unnamed } from '../../shares/liveShare.ts';
import { clipsText } from '../../texts/clipsText.ts';

interface Titled {
  readonly title: string;
}

/** Nobody is asked what their stream is called: without a name its recording is just that, in the person's language. */
export async function nameRecordings<Item extends Titled>(items: readonly Item[]): Promise<readonly Item[]> {
  if (!items.some(({ title }) => title === unnamed)) return items;
  const locale = localizationService.getLanguage();
  await clipsText.load(locale);
  const title = clipsText.createTranslator(locale)('recording');
  return items.map(item => (item.title === unnamed ? { ...item, title } : item));
}
