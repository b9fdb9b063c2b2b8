import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { liveNowText } from '../../texts/liveNowText.ts';
import { enterStage } from './enterStage.ts';
import type { Stage } from './listStages.ts';

interface StageChoiceProps {
  stages: readonly Stage[];
  onClose(): void;
}

/** The rooms where the person can go live, each with the way in. */
export function StageChoice({ stages, onClose }: StageChoiceProps) {
  const { t } = liveNowText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  const shell = useShell();

  function enter(stage: Stage) {
    onClose();
    void enterStage(shell, stage);
  }
  return (
    <>
      <p>{t('account.hint')}</p>
      {stages.map(stage => (
        <ListRow
          key={stage.channel.id}
          start={<CommunityMark community={stage.community} size={34} />}
          title={stage.channel.name}
          detail={stage.community.name}
          end={
            <Button
              kind="soft"
              size="s"
              aria-label={`${tVoice('room.join')} · ${stage.channel.name}`}
              onClick={() => enter(stage)}
            >
              {tVoice('room.join')}
            </Button>
          }
        />
      ))}
    </>
  );
}
