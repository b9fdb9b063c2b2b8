import { useEffect, useState } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { Person } from '#shell/frame/person.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { PublicHandles } from '../publicHandles.ts';

const loadChooser = async () => (await import('./PublicHandleChooserDialog.tsx')).PublicHandleChooserDialog;

interface PublicHandleSetupBannerProps {
  handles: PublicHandles;
  person: Person;
}

export function PublicHandleSetupBanner({ handles, person }: PublicHandleSetupBannerProps) {
  const { t } = useTranslation('common');
  const key = `zuvan.public-handle-setup-dismissed.v1:${person.userId}`;
  const [isDismissed, setDismissed] = useState(() => localPageStorage.read(key) === '1');
  const [isNeeded, setNeeded] = useState(false);
  const [isChoosing, setChoosing] = useState(false);

  useEffect(() => {
    if (isDismissed) return;
    const ended = new AbortController();
    const { signal } = ended;
    const look = async () => {
      const mine = await handles.getMine().catch(() => null);
      if (!signal.aborted) setNeeded(mine?.setupRequired ?? false);
    };
    void look();
    window.addEventListener('zuvan:public-handle-changed', look, { signal });
    // Another window of this person.
    const onStorage = (event: StorageEvent) => event.key === key && event.newValue === '1' && setDismissed(true);
    window.addEventListener('storage', onStorage, { signal });
    return () => ended.abort();
  }, [handles, key, isDismissed]);

  if (isDismissed || !isNeeded) return null;
  return (
    <div className="shell-banner" data-public-handle-banner="true">
      <Notice
        tone="accent"
        icon="at"
        action={{ label: t('handleUi.choose'), onSelect: () => setChoosing(true) }}
        dismissLabel={t('handleUi.dismiss')}
        onDismiss={() => {
          localPageStorage.write(key, '1');
          setDismissed(true);
        }}
      >
        <strong>{t('handleUi.title')}</strong>{' '}
        {t('handleUi.body', { address: buildPublicUrl({ kind: 'profile', handle: '…' }).replace('https://', '') })}
      </Notice>
      {isChoosing && <Lazy load={loadChooser} props={{ handles, person, onClose: () => setChoosing(false) }} />}
    </div>
  );
}
