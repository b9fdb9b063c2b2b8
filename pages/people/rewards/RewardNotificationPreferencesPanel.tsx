import { useEffect, useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { rewardCopy } from '../records/rewardCopy.ts';
import { rewardPreferences } from './rewardPreferences.ts';

/** Belongs to the settings of notifications. */
export function RewardNotificationPreferencesPanel() {
  const { locale } = useTranslation('notifications');
  const store = useShell().use(rewardPreferences);
  const preferences = useStoreValue(store);
  const [isSaving, setSaving] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  useEffect(() => {
    void store.read().then(isRead => setFailed(!isRead));
  }, [store]);

  const copy = rewardCopy(locale);
  async function change(name: 'email' | 'system' | 'celebration', isOn: boolean) {
    setSaving(true);
    setFailed(!(await store.change({ [name]: isOn })));
    setSaving(false);
  }
  return (
    <section aria-label={copy.settings}>
      <h3>{copy.settings}</h3>
      {(['email', 'system', 'celebration'] as const).map(name => (
        <Switch
          key={name}
          label={copy[name]}
          checked={preferences?.[name] ?? true}
          disabled={!preferences || isSaving}
          onChange={isOn => void change(name, isOn)}
        />
      ))}
      <div role="status">{hasFailed && <p>{copy.unavailable}</p>}</div>
    </section>
  );
}
