import { useEffect } from 'react';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { settingsPersistence } from '../settingsPersistence.ts';

/** Says so when this device couldn't keep a change: its own settings file, or any other store of the page. */
export function useFailureNotices(): void {
  const { t } = useSettingsTranslation();
  const text = t('persistence.localFailure');
  const refusal = useStoreValue(settingsPersistence, ({ error }) => (error?.scope === 'device' ? error.code : null));

  useEffect(() => {
    if (refusal) pushToast(text, 'error');
  }, [refusal, text]);

  useEffect(() => {
    const tell = () => void pushToast(text, 'error');
    window.addEventListener('zuvan:device-preference-persistence-failed', tell);
    return () => window.removeEventListener('zuvan:device-preference-persistence-failed', tell);
  }, [text]);
}
