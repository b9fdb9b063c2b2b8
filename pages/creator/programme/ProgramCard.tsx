/*
 * Loads the program state of the signed-in person and turns it into one row, leading either to the
 * studio or to the application. The stage picks title, detail and target together, so they agree
 * with each other. A skeleton holds the place while loading, and a failed load leaves nothing.
 */
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { findStage } from './ownProgram.ts';
import { publisherProgramService } from './publisherProgramService.ts';
import './ProgramCard.css';

/** The way to going live for everybody, for those who look at who does. */
export function ProgramCard() {
  const { t } = useTranslation('publisher');
  const { navigation, userId } = useShell();
  const program = useLoaded(userId, publisherProgramService.getProgramState);
  if (program.state === 'waiting') {
    return (
      <div className="creator-program-card">
        <Skeleton rows={1} />
      </div>
    );
  }
  // Whoever is in it already would be invited.
  if (program.state !== 'there') return null;
  const { data: state } = program;
  // Without applications or eligibility the stage rests on the state alone: its ban, canBroadcast
  // and standing.
  const stage = findStage({ state });
  // The standing 'eligible_not_applied' is in no group of nameStatus, so it ends as stage 'new',
  // the one stage that shows this text.
  const invitation = t(state.standing === 'eligible_not_applied' ? 'card.eligible' : 'card.about');
  return (
    <ListRow
      className="creator-program-card"
      start={<Icon name="broadcast" size={20} />}
      title={t(stage === 'member' ? 'studio.title' : 'apply.title')}
      detail={stage === 'new' ? invitation : t(`apply.${stage}.title`)}
      end={<Icon name="caretRight" size={16} />}
      onClick={() => void navigation.open(stage === 'member' ? 'creatorStudio' : 'publisherApplication')}
    />
  );
}
