import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useStreamsOf } from '#live/shares/useStreamsOf.ts';
import { liveNowText } from '#live/texts/liveNowText.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';

/** Leads to one's own stream, or to where one begins it. */
export function GoLiveButton() {
  const { t } = useTranslation('publisher');
  const { t: tLive } = liveNowText.useTexts();
  const { navigation, userId } = useShell();
  const [own] = useStreamsOf({ broadcaster_user_id: userId }).shares;
  const place = own ? { liveSessionId: own.id } : { goLive: true };
  return (
    <Button kind="live" icon="live" onClick={() => void navigation.open({ view: 'live', ...place })}>
      {own ? tLive('account.own') : t('dash.goLive')}
    </Button>
  );
}
