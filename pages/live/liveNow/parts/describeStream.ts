import type { UiLanguageCode } from '#contract/languages.ts';
import { liveBroadcasterName, nameLiveLanguage } from '../../texts/broadcastLabels.ts';
import type { liveNowText } from '../../texts/liveNowText.ts';
import type { ShownShare } from './StreamCover.tsx';

/** "Mira · Creator · Art · English" */
export function describeStream(
  share: ShownShare,
  { t, locale }: { t: ReturnType<typeof liveNowText.createTranslator>; locale: UiLanguageCode },
): string {
  const { badge, category, languageCode } = share;
  const language = languageCode && nameLiveLanguage(languageCode, locale);
  const facts = [liveBroadcasterName(share), badge && t(`badge.${badge}`), t(`category.${category}`), language];
  return facts.filter(Boolean).join(' · ');
}
