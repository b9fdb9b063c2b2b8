import type { UiLanguageCode } from '#contract/languages.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { getUiLanguage, getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { KeyValue } from '#ui/lists/KeyValue.tsx';

const shown = new Date('2026-03-09T14:05:00Z');
const threeHoursLater = new Date('2026-03-09T17:05:00Z');

/** How dates and numbers look in the language of the interface. */
export function FormatPreview({ language }: { language: UiLanguageCode }) {
  const { t } = useSettingsTranslation();
  const tag = getUiLanguageTag(language);
  const locale = language;
  return (
    <section>
      <h3>{t('language.previewTitle')}</h3>
      <KeyValue
        rows={[
          { label: t('language.activeLocale'), value: `${getUiLanguage(language).nativeLabel} · ${tag}` },
          { label: t('language.previewDate'), value: dateTimeService.formatEventDay(shown, { locale }) },
          { label: t('language.previewTime'), value: dateTimeService.formatEventTime(shown) },
          { label: t('language.previewNumber'), value: writeNumber(1_234_567.89, locale) },
          {
            label: t('language.previewRelative'),
            value: dateTimeService.formatRelativeTime(shown, { locale, now: threeHoursLater }),
          },
        ]}
      />
    </section>
  );
}
