import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { rewardCopy } from '../records/rewardCopy.ts';
import { rewardPreferences } from './rewardPreferences.ts';

/** Belongs to the settings of notifications. */
export function RewardNotificationPreferencesPanel() {
  const { locale } = useTranslation('notifications');
  const { use, userId } = useShell();
  const store = use(rewardPreferences);
  const preferences = useStoreValue(store);
  const [isSaving, setSaving] = useState(false);
  const [isRefused, setRefused] = useState(false);
  const reading = useLoaded(userId, store.read);

  const copy = rewardCopy(locale);
  async function change(name: 'email' | 'system' | 'celebration', isOn: boolean) {
    setSaving(true);
    setRefused(!(await store.change({ [name]: isOn })).ok);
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
      <WhenFailed loaded={reading} failure={copy.unavailable} />
      <div role="status">{isRefused && <p>{copy.unavailable}</p>}</div>
    </section>
  );
}
