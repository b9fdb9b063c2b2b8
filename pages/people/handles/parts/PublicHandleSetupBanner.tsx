import { useEffect, useState } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useUnmissed } from '#core/loading/useUnmissed.ts';
import { localPageStorage } from '#core/storage/pageStorage.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { Person } from '#shell/frame/person.ts';
import { Lazy } from '#shell/kernel/Lazy.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import type { PublicHandles } from '../publicHandles.ts';

const loadChooser = async () => (await import('../PublicHandleChooserDialog.tsx')).PublicHandleChooserDialog;

interface PublicHandleSetupBannerProps {
  handles: PublicHandles;
  person: Person;
}

export function PublicHandleSetupBanner({ handles, person }: PublicHandleSetupBannerProps) {
  const { t } = useTranslation('common');
  const key = `zuvan.public-handle-setup-dismissed.v1:${person.userId}`;
  const [isDismissed, setDismissed] = useState(() => localPageStorage.read(key) === '1');
  const [isChoosing, setChoosing] = useState(false);
  const mine = useLoaded(isDismissed ? undefined : person.userId, handles.getMine);

  // It only invites people, and does so again with the next start.
  useUnmissed(mine);
  const { reload } = mine;
  useEffect(() => {
    // Another window of this person.
    const onStorage = (event: StorageEvent) => event.key === key && event.newValue === '1' && setDismissed(true);
    window.addEventListener('zuvan:public-handle-changed', reload);
    window.addEventListener('storage', onStorage);
    return () => {
      window.removeEventListener('zuvan:public-handle-changed', reload);
      window.removeEventListener('storage', onStorage);
    };
  }, [key, reload]);

  if (mine.state !== 'there' || !mine.data.setupRequired) return null;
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
      {isChoosing && (
        <Lazy
          load={loadChooser}
          props={{ handles, displayName: person.displayName, onClose: () => setChoosing(false) }}
        />
      )}
    </div>
  );
}
