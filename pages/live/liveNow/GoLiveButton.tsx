import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { liveNowText } from '../texts/liveNowText.ts';
import { useGoLive } from './parts/useGoLive.ts';
import { useOwnStream } from './useOwnStream.ts';

/** Leads to one's own stream, or to the channels where one can begin it. */
export function GoLiveButton() {
  const { t } = liveNowText.useTexts();
  const { t: tLive } = useTranslation('live');
  const { navigation } = useShell();
  const own = useOwnStream();
  const goLive = useGoLive();
  return (
    <Button kind="live" icon="live" onClick={own ? () => void navigation.open(own) : goLive}>
      {own ? t('account.own') : tLive('studioNav.broadcast')}
    </Button>
  );
}
