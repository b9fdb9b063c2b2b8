import { useMemo, useState } from 'react';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { formatCopy } from '#i18n/copy/copyTable.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { enterCommunity } from '#shell/actions/membership.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Field } from '#ui/fields/Field.tsx';
import { TextInput } from '#ui/fields/TextInput.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { RulesToAccept } from '../../guidelines/RulesToAccept.tsx';
import { EntranceCard } from '../../membership/EntranceCard.tsx';
import { membershipCopy } from '../../membership/membershipCopy.ts';
import { getCommunityAccess } from '../../rules/communityAccess.ts';
import { communityInviteService } from '../communityInviteService.ts';
import { type Invitation, useInvitation } from './useInvitation.ts';
import { useInviteRefusal } from './useInviteRefusal.ts';
import './InvitationDialog.css';

/** Shows where an invitation leads, and lets people in. Without a code it asks for one. */
export function InvitationDialog({ code = '', onClose }: DialogProps & { code?: string }) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const copy = membershipCopy(locale);
  const describe = useInviteRefusal();
  const shell = useShell();
  const { text, found, isLooking, write, look } = useInvitation(code);
  const [accepted, setAccepted] = useState<Invitation>();
  const [isJoining, setJoining] = useState(false);
  const [problem, setProblem] = useState<string>();

  const invitation = found?.ok ? found.data : undefined;
  // As it was when the invitation came: joining changes it while the dialog is still there.
  const isInside = useMemo(() => {
    const community = invitation && shell.workspace.communities.find(invitation.communityId);
    return community !== undefined && getCommunityAccess(shell.userId ?? '', community).isMember;
  }, [shell, invitation]);
  const rules = isInside ? null : invitation?.rules;
  // Whoever followed a link that works has nothing to type.
  const isAsked = !code || (found && !found.ok) || text !== code;

  async function join(to: Invitation) {
    const { userId = '' } = shell;
    setJoining(true);
    setProblem(undefined);
    const joined = isInside
      ? ({ ok: true, data: { status: 'already_member' } } as const)
      : await communityInviteService.acceptInvite(text, to, userId);
    if (shell.userId !== userId) return;
    if (joined.ok) {
      await enterCommunity(shell, to.communityId, joined.data.status === 'joined' ? 'invited' : 'already_member');
      onClose();
      return;
    }
    setJoining(false);
    const haveRulesChanged = joined.error.code === 'RULES_ACCEPTANCE_REQUIRED';
    setProblem(haveRulesChanged ? copy.rulesChanged : describe(joined.error));
    if (haveRulesChanged) look();
  }
  const actions = (
    <>
      <Button onClick={onClose}>{tCommon('action.cancel')}</Button>
      <Button
        kind="primary"
        busy={isJoining}
        disabled={!invitation || (rules != null && accepted !== invitation)}
        onClick={() => invitation && void join(invitation)}
      >
        {isInside && invitation ? t('sidebar.openLanding', { landing: invitation.name }) : tCommon('address.join')}
      </Button>
    </>
  );
  return (
    <Dialog
      open
      kicker={invitation && t('privateInvite.privateAccess')}
      title={invitation ? formatCopy(copy.joinTitle, { name: invitation.name }) : tCommon('onboarding.joinInvite')}
      description={!code && !invitation && t('privateInvite.joinHint')}
      onClose={onClose}
      actions={actions}
    >
      {isAsked && (
        <Field
          className="communities-invitation-code"
          label={t('privateInvite.code')}
          error={found && !found.ok && describe(found.error)}
          disabled={isJoining}
        >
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
      {isLooking && <Skeleton shape="card" rows={1} />}
      {invitation && (
        <EntranceCard
          entrance={{ ...invitation, id: invitation.communityId }}
          fact={
            invitation.expiresAt
              ? {
                  icon: 'clock',
                  text: t('privateInvite.activeUntil', {
                    time: dateTimeService.formatCompactDateTime(invitation.expiresAt, { locale }),
                  }),
                }
              : undefined
          }
        />
      )}
      {rules && (
        <RulesToAccept
          rules={rules.list}
          version={rules.version}
          isAccepted={accepted === invitation}
          disabled={isJoining}
          onAccept={isAccepted => setAccepted(isAccepted ? invitation : undefined)}
        />
      )}
      {problem && (
        <Notice tone="warning" icon="warning">
          {problem}
        </Notice>
      )}
    </Dialog>
  );
}
