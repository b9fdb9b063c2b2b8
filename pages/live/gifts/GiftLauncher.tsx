import { giftLauncherState, kivoGiftGates } from '#creator/gifts/kivoGifts.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';

interface GiftLauncherProps {
  creatorName: string;
  ageBand?: string;
  monetization?: string;
  paused?: boolean;
}

const loadDialog = async () => (await import('./parts/GiftSendDialog.tsx')).GiftSendDialog;
const loadNotice = async () => (await import('./parts/GiftsClosed.tsx')).GiftsClosed;

/** Leads to a gift for whoever is live, or to why there can't be one yet. */
export function GiftLauncher({ creatorName, ageBand, monetization, paused }: GiftLauncherProps) {
  const { t } = useTranslation('gifts');
  const { dialogs } = useShell();
  const giftsEnabled = kivoGiftGates.live_gifts_enabled;
  const state = giftLauncherState({ ageBand, monetization, paused, giftsEnabled });
  if (state === 'hidden') return null;

  const explain = () => void dialogs.open(loadNotice, { isMinor: state === 'guardian' });
  return (
    <IconButton
      icon="gift"
      label={t('send.title')}
      onClick={state === 'open' ? () => void dialogs.open(loadDialog, { creatorName, onSend: explain }) : explain}
    />
  );
}
