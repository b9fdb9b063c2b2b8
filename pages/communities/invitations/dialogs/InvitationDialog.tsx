import { useMemo } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { communityStore } from '../../joined/communityStore.ts';
import { EntranceDialog } from '../../membership/EntranceDialog.tsx';
import { enterCommunity } from '../../membership/membershipActions.ts';
import { membershipCopy } from '../../membership/membershipCopy.ts';
import { getCommunityAccess } from '../../rules/communityAccess.ts';
import { InvitationDetails } from './InvitationDetails.tsx';
import { useInvitation } from './useInvitation.ts';
import { useInviteRefusal } from './useInviteRefusal.ts';
import './InvitationDialog.css';

/** Acceptance came too late: something of what was shown isn't so any more. */
const outdated: readonly string[] = [
  'RULES_ACCEPTANCE_REQUIRED',
  'COMMUNITY_RULES_ACCEPTANCE_REQUIRED',
  'SECRET_WARNING_ACCEPTANCE_REQUIRED',
];

/** Shows where an invitation leads, and lets people in. Without a code it asks for one. */
export function InvitationDialog({ code = '', onClose }: DialogProps & { code?: string }) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const copy = membershipCopy(locale);
  const describe = useInviteRefusal();
  const shell = useShell();
  const { text, found, isLooking, write, lookAgain } = useInvitation(code);
  const invitation = found?.ok ? found.data : undefined;
  const refusal = found && !found.ok ? describe(found.error) : undefined;
  // As it was when the invitation came: joining changes it while the dialog is still there.
  const ownCommunity = useMemo(() => {
    const community = invitation?.communityId && shell.use(communityStore).find(invitation.communityId);
    return community && getCommunityAccess(shell.userId, community).isMember ? community : undefined;
  }, [shell, invitation]);

  const { rules, secret } = invitation ?? {};
  const consents = [
    ...(secret?.warnings.length ? [t('privateInvite.acceptWarnings')] : []),
    ...(rules?.list.length ? [t('privateInvite.acceptRules')] : []),
  ];

  async function join(): Promise<string | undefined> {
    const { userId } = shell;
    if (ownCommunity) {
      await enterCommunity(shell, ownCommunity.id, 'already_member');
      return undefined;
    }
    const joined = await invitation?.accept(userId);
    if (!joined || shell.hasEnded) return undefined;
    if (joined.ok) {
      const { communityId, status } = joined.data;
      await enterCommunity(shell, communityId, status === 'joined' ? 'invited' : status);
      return undefined;
    }
    if (!outdated.includes(joined.error.code)) return describe(joined.error);
    lookAgain();
    return copy.rulesChanged;
  }
  return (
    <EntranceDialog
      kicker={invitation && t('privateInvite.privateAccess')}
      title={invitation ? copy.joinTitle({ name: invitation.name }) : tCommon('onboarding.joinInvite')}
      description={code || invitation ? undefined : t('privateInvite.joinHint')}
      subject={secret?.obstacle ? undefined : invitation}
      consents={ownCommunity ? [] : consents}
      verb={ownCommunity ? t('sidebar.openLanding', { landing: ownCommunity.name }) : tCommon('address.join')}
      onJoin={join}
      onClose={onClose}
    >
      {/* Whoever followed a link that works has nothing to type. */}
      {(!code || refusal || text !== code) && (
        <Field className="communities-invitation-code" label={t('privateInvite.code')} error={refusal}>
          <TextInput
            value={text}
            onChange={write}
            placeholder="zuvan://invite/…"
            autoComplete="off"
            spellCheck={false}
            data-dialog-initial-focus
          />
        </Field>
      )}
      {isLooking && <Skeleton shape="line" rows={4} />}
      {invitation && (
        <InvitationDetails invitation={invitation} isInside={ownCommunity !== undefined} onCheckAgain={lookAgain} />
      )}
    </EntranceDialog>
  );
}
