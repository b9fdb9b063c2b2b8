import { useCallback, useEffect, useState } from 'react';
import type { CacheScope, CacheUsage } from '#contract/exchanges/settingsExchanges.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { KeyValue } from '#ui/lists/KeyValue.tsx';
import { reportSaved } from '../dialog/reportSaved.ts';
import { formatStorageBytes } from './formatStorageBytes.ts';
import './StoragePage.css';

const rows = [
  ['userDataBytes', 'storage.totalUserData'],
  ['cacheBytes', 'storage.cacheLabel'],
  ['logsBytes', 'storage.logsLabel'],
  ['tempBytes', 'storage.tempLabel'],
] as const;

export function StoragePage() {
  const { t } = useSettingsTranslation();
  const shell = useShell();
  const [usage, setUsage] = useState<CacheUsage | null>(null);
  const [isMeasuring, setMeasuring] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const { cache, appPaths, settings } = bridge() ?? {};

  const measure = useCallback(async () => {
    setMeasuring(true);
    const answer = await bridge()
      ?.cache?.getUsage()
      .catch(() => undefined);
    setMeasuring(false);
    if (answer?.ok) setUsage(answer.usage);
  }, []);
  useEffect(() => void measure(), [measure]);

  async function clear(scope: CacheScope) {
    const question = t(scope === 'media' ? 'storage.confirmClearMedia' : 'storage.confirmClearCache');
    const verb = t(scope === 'media' ? 'storage.clearMedia' : 'storage.clearCache');
    if (!cache || !(await askToConfirm(shell, { title: verb, body: question, verb }))) return;
    setBusy(true);
    const answer = await cache.clear(scope).catch(() => undefined);
    setBusy(false);
    if (answer?.ok) {
      setUsage(answer.usage);
      pushToast(t('storage.cleared'), 'success');
    } else {
      pushToast(t('advanced.cache.actionFailed'), 'error');
    }
  }

  /** Somebody who has signed in meanwhile keeps the settings as they are. */
  async function reset() {
    const verb = t('storage.resetLocal');
    const isWanted = await askToConfirm(shell, {
      title: verb,
      body: t('storage.confirmResetLocal'),
      verb,
      tone: 'danger',
    });
    if (!isWanted || shell.hasEnded) return;
    setBusy(true);
    const answer = settings ? await settings.reset().catch(() => undefined) : { ok: true };
    setBusy(false);
    if (shell.hasEnded) return;
    if (!answer?.ok) return void pushToast(t('persistence.localFailure'), 'error');
    settingsService.resetSettings();
    void reportSaved('storage.resetDone');
  }

  return (
    <section id="settings-storage-cache">
      <h3>{t('storage.summary')}</h3>
      <div aria-live="polite">
        <KeyValue
          rows={rows.map(([field, label]) => ({
            label: t(label),
            value: usage ? formatStorageBytes(usage[field]) : '–',
          }))}
        />
      </div>
      <div className="settings-storage-actions">
        <Button icon="refresh" busy={isMeasuring} disabled={isBusy || !cache} onClick={() => void measure()}>
          {t('storage.recalculate')}
        </Button>
        <Button disabled={isBusy || !cache} onClick={() => void clear('media')}>
          {t('storage.clearMedia')}
        </Button>
        <Button disabled={isBusy || !cache} onClick={() => void clear('all')}>
          {t('storage.clearCache')}
        </Button>
        <Button disabled={!appPaths} onClick={() => void appPaths?.open('logs')}>
          {t('storage.openLogs')}
        </Button>
        <Button disabled={!appPaths} onClick={() => void appPaths?.open('downloads')}>
          {t('storage.openDownloads')}
        </Button>
        <Button tone="danger" disabled={isBusy} onClick={() => void reset()}>
          {t('storage.resetLocal')}
        </Button>
      </div>
    </section>
  );
}
