/*
 * Shows up to four figures on the overview, read again whenever `turn` changes. While nothing has
 * been loaded, or nothing can be shown, the part takes no room at all.
 */
import { useFresh } from '#business/contract/useFresh.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Stats } from '#ui/lists/Stats.tsx';
import type { OverviewPartProps } from '../../center/overviewParts.ts';
import { coreReads } from '../coreReads.ts';

const most = 4;

/** How the service stands, in a few numbers. Those that can't be had are left out. */
export function CoreNumbers({ turn }: OverviewPartProps) {
  const { t, locale } = useTranslation('operations');
  const loaded = useFresh('numbers', coreReads.readNumbers);
  useReloadAfter(turn, loaded.reload);
  // Cuts after the fourth, so the order in which the reader returns the numbers decides which are
  // seen: of seven, the last three are left out.
  const numbers = loaded.state === 'there' ? loaded.data.data.slice(0, most) : [];
  if (!numbers.length) return null;
  return (
    <Stats
      rows={numbers.map(({ name, value }) => ({
        label: t(`number.${name}`),
        value: BigInt(value).toLocaleString(getUiLanguageTag(locale)),
      }))}
    />
  );
}
