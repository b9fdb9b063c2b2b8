import { useEffect, useState } from 'react';
import { isLocaleResourcesLoaded } from '#i18n/locales/localeResources.ts';
import type { MessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import './StartupWait.css';

/** Most starts are over sooner, in milliseconds. */
const patience = 400;

/** A start waits for one thing after the other, each with a view of its own: to people it is one wait, from the page's beginning. */
const wait = { began: 0, views: 0, ended: 0 };

/** How long people have been waiting when this view comes up. */
function useWaited(): number {
  const [waited] = useState(() => {
    const now = performance.now();
    if (!wait.views && now - wait.ended > patience) wait.began = now;
    return now - wait.began;
  });
  useEffect(() => {
    wait.views += 1;
    return () => {
      wait.views -= 1;
      wait.ended = performance.now();
    };
  }, []);
  return waited;
}

/**
 * Stands where a screen before the workspace is on its way. Appears only when that takes long enough to wonder, and says
 * nothing before it can in the person's language.
 */
export function StartupWait({ text = 'status.loading' }: { text?: MessageKey<'common'> | undefined }) {
  const { t, locale } = useTranslation('common');
  const waited = useWaited();
  return (
    <main role="status" className="shell-startup-wait" style={{ animationDelay: `${patience - waited}ms` }}>
      <BrandMark size={44} />
      {isLocaleResourcesLoaded(locale) && <p>{t(text)}</p>}
    </main>
  );
}
