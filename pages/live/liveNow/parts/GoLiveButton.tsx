import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { isLiveStatus } from '../../shares/liveScreenShareLiveness.ts';
import { runningShares } from '../../shares/runningShares.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { listStages } from './listStages.ts';

/** Leads to one's own stream, or to the channels where one can begin it. */
export function GoLiveButton() {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const shell = useShell();
  const { navigation, dialogs, use, userId } = shell;
  const own = useStoreValue(use(runningShares), all =>
    all.find(({ broadcasterUserId, status }) => broadcasterUserId === userId && isLiveStatus(status)),
  );
  const hasStages = useStoreValue(use(communityStore), all => listStages(userId, all).length > 0);
  if (own) {
    return (
      <Button kind="live" icon="live" onClick={() => void navigation.open({ view: 'live', liveSessionId: own.id })}>
        {t('account.own')}
      </Button>
    );
  }
  if (!hasStages) return null;
  return (
    <Button
      kind="live"
      icon="live"
      onClick={() => void dialogs.open(async () => (await import('./GoLiveDialog.tsx')).GoLiveDialog, {})}
    >
      {tLive('studioNav.broadcast')}
    </Button>
  );
}
