import { useStoreValue } from '#core/state/useStoreValue.ts';
import { giftStages } from '#creator/gifts/giftStages.ts';
import { giftLauncherState } from '#creator/gifts/kivoGifts.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';

const loadDialog = async () => (await import('./parts/GiftSendDialog.tsx')).GiftSendDialog;
const loadNotice = async () => (await import('./parts/GiftsClosed.tsx')).GiftsClosed;

/** Leads to a gift for whoever is live, or to why there can't be one yet. */
export function GiftLauncher({ sessionId }: { sessionId: string }) {
  const { t } = useTranslation('gifts');
  const { use, dialogs } = useShell();
  const { state, creatorName } = useStoreValue(use(giftStages)(sessionId), stage => ({
    state: stage ? giftLauncherState(stage.barrier) : 'hidden',
    creatorName: stage?.creatorName ?? '',
  }));
  if (state === 'hidden') return null;

  const open = () =>
    state === 'open'
      ? dialogs.open(loadDialog, { sessionId, creatorName })
      : dialogs.open(loadNotice, { isMinor: state === 'guardian' });
  return <IconButton icon="gift" label={t('send.title')} onClick={() => void open()} />;
}
