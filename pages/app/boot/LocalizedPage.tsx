import type { ReactNode } from 'react';
import { clock } from '#core/realtime/clock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';

/** Another at midnight, and for whoever arrives in another time zone. */
const readDay = () => {
  const now = new Date();
  return `${now.toDateString()} ${now.getTimezoneOffset()}`;
};

/**
 * Speaks the language of the settings and writes times as they say, also after they have changed. What was said today is
 * told as yesterday's when the day is over.
 */
export function LocalizedPage({ children }: { children: ReactNode }) {
  const { language, timeFormat } = useStoreValue(settingsService, settings => settings.appearanceSettings);
  const day = useStoreValue(clock, readDay);
  return (
    <I18nProvider locale={language} clock={`${timeFormat} ${day}`} readTag={dateTimeService.getTag}>
      {children}
    </I18nProvider>
  );
}
