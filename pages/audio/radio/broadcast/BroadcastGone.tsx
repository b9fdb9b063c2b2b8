import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { openRadioSection } from '../parts/radioPlace.ts';
import { radioText } from '../parts/radioText.ts';

/** For whoever follows a link to a broadcast that isn't there any more. */
export function BroadcastGone({ communityId }: { communityId: string }) {
  const { t } = radioText.useTexts();
  const shell = useShell();
  return (
    <Page label={t('broadcast.gone')}>
      <EmptyRoom
        scene="telescope"
        title={t('broadcast.gone')}
        text={t('broadcast.goneHint')}
        verb={t('broadcast.back')}
        onAct={() => void openRadioSection(shell, communityId, 'live')}
      />
    </Page>
  );
}
