import { useState } from 'react';
import type { ClientVersionStatus } from '#core/config/clientVersion.ts';
import { clientVersionStatus } from '#core/flags/clientVersionStatus.ts';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import './VersionGate.css';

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
  return version.status === 'update_required' && version.source === 'remote' ? <RequiredUpdate {...version} /> : null;
}

function RequiredUpdate({ currentVersion, minimumSupportedVersion, latestVersion }: ClientVersionStatus) {
  const { t } = useTranslation('common');
  const [isAsking, setAsking] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  async function askAgain() {
    const before = remoteConfigService.getSnapshot();
    setAsking(true);
    setFailed(false);
    const answer = await remoteConfigService.refresh({ byPerson: true });
    setFailed(answer === before);
    setAsking(false);
  }
  return (
    <Dialog
      open
      role="alertdialog"
      dismissable={false}
      onClose={() => {}}
      className="shell-version-gate"
      title={t('versionGate.title')}
      description={t('versionGate.messageRequired')}
      actions={
        <Button kind="primary" busy={isAsking} onClick={askAgain}>
          {t('action.tryAgain')}
        </Button>
      }
    >
      <KeyValue
        rows={[
          { label: t('versionGate.currentVersion'), value: currentVersion },
          { label: t('versionGate.minimumSupported'), value: minimumSupportedVersion },
          { label: t('versionGate.latest'), value: latestVersion },
        ]}
      />
      <p>{t('versionGate.hintDownload')}</p>
      {hasFailed && <p role="alert">{t('versionGate.messageUnknown')}</p>}
    </Dialog>
  );
}
