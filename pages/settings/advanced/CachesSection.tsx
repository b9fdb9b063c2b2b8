import { communityStore } from '#communities/joined/communityStore.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { cacheManagementService } from '#core/recovery/cacheManagementService.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { feedUiStateStore } from '#feed/items/feedUiStateStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { startBehavior } from '#shell/navigation/navigationServices.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { formatCacheBytes } from '../storage/formatStorageBytes.ts';

/** What this window keeps at hand, and remembers of where the person was. */
export function CachesSection() {
  const { t, locale } = useSettingsTranslation();
  const shell = useShell();
  const caches = useLoaded('caches', async () => ({ ok: true, data: await cacheManagementService.getCacheSummary() }));
  const summary = caches.data;

  async function clearLogs() {
    const verb = t('common.clear');
    if (!(await askToConfirm(shell, { title: verb, body: t('confirm.clearLogs'), verb, tone: 'danger' }))) return;
    const { summary } = await cacheManagementService.clearLogs();
    caches.update(() => summary);
    pushToast(t('logs.cleared'));
  }
  async function runCacheAction(what: 'images' | 'all') {
    const verb = t(what === 'images' ? 'storage.clearMedia' : 'storage.clearCache');
    // The logs go with all the rest, and nothing brings them back.
    const all = `${t('storage.confirmClearCache')} ${t('confirm.clearLogs')}`;
    const body = what === 'images' ? t('storage.confirmClearMedia') : all;
    if (!(await askToConfirm(shell, { title: verb, body, verb }))) return;
    const { clearImageCache, clearAllNonEssentialCache } = cacheManagementService;
    const answer = await (what === 'images' ? clearImageCache() : clearAllNonEssentialCache()).catch(() => undefined);
    if (!answer) return void pushToast(t('advanced.cache.actionFailed'), 'error');
    caches.update(() => answer.summary);
    pushToast(t(what === 'images' ? 'advanced.cache.clearedImages' : 'advanced.cache.clearedAll'), 'success');
  }
  async function resetLayoutState() {
    const verb = t('advanced.layout.reset');
    if (!(await askToConfirm(shell, { title: verb, body: t('confirm.resetLayout'), verb }))) return;
    shell.use(feedUiStateStore).resetLayoutState();
    shell.use(communityStore).memory.clear();
    shell.use(startBehavior).rememberSafeLocation('feed');
    pushToast(t('toast.layoutReset'), 'success');
  }

  async function repeatSetup() {
    const verb = t('advanced.firstSetup.again');
    if (!(await askToConfirm(shell, { title: verb, body: t('confirm.resetFirstLaunch'), verb }))) return;
    settingsService.resetFirstLaunchSetup();
    pushToast(t('toast.firstLaunchReset'), 'success');
  }

  const size = (bytes: number | null) => formatCacheBytes(bytes, locale);
  const clearButton = (what: string, clear: () => void) => (
    <Button aria-label={`${t('common.clear')} · ${what}`} onClick={clear}>
      {t('common.clear')}
    </Button>
  );
  return (
    <section>
      <h3>{t('storage.cacheLabel')}</h3>
      <SettingRow
        label={t('advanced.cache.images')}
        hint={summary && `${summary.imageCacheEntries} / ${summary.imageCacheMaxEntries}`}
        control={clearButton(t('advanced.cache.images'), () => void runCacheAction('images'))}
      />
      <SettingRow
        label={t('storage.logsLabel')}
        hint={summary && String(summary.recentLogEntries)}
        control={clearButton(t('storage.logsLabel'), () => void clearLogs())}
      />
      <SettingRow
        label={t('advanced.cache.all')}
        hint={summary && `${size(summary.estimatedUsageBytes)} / ${size(summary.estimatedQuotaBytes)}`}
        control={clearButton(t('advanced.cache.all'), () => void runCacheAction('all'))}
      />
      <SettingRow
        label={t('advanced.cache.unsent')}
        hint={t('advanced.cache.unsentHint')}
        control={summary?.pendingQueuedMessages}
      />
      <SettingRow
        label={t('advanced.layout.title')}
        hint={t('advanced.layout.hint')}
        control={<Button onClick={() => void resetLayoutState()}>{t('advanced.layout.reset')}</Button>}
      />
      <SettingRow
        label={t('advanced.firstSetup.title')}
        control={<Button onClick={() => void repeatSetup()}>{t('advanced.firstSetup.again')}</Button>}
      />
    </section>
  );
}
