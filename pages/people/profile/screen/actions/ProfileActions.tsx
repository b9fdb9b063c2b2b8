import type { WorkspaceMember } from '#core/people/workspaceMember.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { listFriendshipSteps, setFollowed } from '../../../relations/listRelationActions.ts';
import { useRelation } from '../../../relations/relation.ts';
import type { ProfileScreenContext } from '../../profileContext.ts';
import { shareProfile } from '../../sharing/shareProfile.ts';
import { MoreActions } from './MoreActions.tsx';

interface ProfileActionsProps {
  person: WorkspaceMember;
  profile: MemberProfile;
  context: ProfileScreenContext;
  onChanged(): void;
}

/** The next steps towards somebody. What ends something is in the menu. */
export function ProfileActions({ person, profile, context, onChanged }: ProfileActionsProps) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { userId } = person;
  const { isFollowed } = useRelation(userId);
  const canWrite = context.canMessage && shell.features.screenOf('directMessages') !== undefined;
  const steps = listFriendshipSteps(shell, person).filter(({ button }) => button);
  return (
    // biome-ignore lint/a11y/useSemanticElements: these are buttons, not fields
    <div className="people-page-actions" role="group" aria-label={t('page.actions')}>
      {!isFollowed && (
        <Button kind="primary" onClick={() => setFollowed(shell, userId, true)}>
          {tCommon('profile.follow')}
        </Button>
      )}
      {steps.map(({ label, button, icon, disabled, onSelect }) => (
        <Button key={label} icon={icon} disabled={disabled} onClick={onSelect}>
          {button}
        </Button>
      ))}
      {canWrite && (
        <Button icon="send" onClick={() => void shell.navigation.open({ view: 'directMessages', userId })}>
          {tCommon('profile.message')}
        </Button>
      )}
      <IconButton icon="share" label={tCommon('action.share')} onClick={() => void shareProfile(shell, profile)} />
      <MoreActions person={person} context={context} onChanged={onChanged} />
    </div>
  );
}
