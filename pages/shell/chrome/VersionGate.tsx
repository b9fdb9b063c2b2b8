import { useState } from 'react';
import { clientVersionStatus } from '#core/flags/clientVersionStatus.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { Lazy } from '../kernel/Lazy.tsx';
import './VersionGate.css';

const loadRequiredUpdate = async () => (await import('./RequiredUpdate.tsx')).RequiredUpdate;

/** Offers an update, and insists on it when the servers no longer understand this version. */
export function VersionGate() {
  const { t } = useTranslation('common');
  const version = useStoreValue(clientVersionStatus);
  const [isDismissed, setDismissed] = useState(false);
  if (version.status === 'update_recommended' && !isDismissed) {
    return (
      <Notice
        icon="bell"
        className="shell-version-notice"
        dismissLabel={t('action.dismiss')}
        onDismiss={() => setDismissed(true)}
      >
        {t('versionGate.messageRecommended')} ({t('versionGate.latest')} {version.latestVersion})
      </Notice>
    );
  }
  // A remembered configuration may be long out of date: only the servers' own word closes the application.
  const isRequired = version.status === 'update_required' && version.source === 'remote';
  return isRequired && <Lazy load={loadRequiredUpdate} props={version} />;
}
