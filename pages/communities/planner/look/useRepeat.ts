import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { readRepeat } from '../../events/eventRepeat.ts';

/** "Every week", for an event that comes again. */
export function useRepeat(rule: string | null | undefined): string | undefined {
  const { t } = useTranslation('events');
  const repeat = readRepeat(rule);
  return repeat && t(`repeat.${repeat}`);
}
