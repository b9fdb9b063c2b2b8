import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { formatCopy } from '#i18n/copy/copyTable.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { enterCommunity } from '#shell/actions/membership.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { type CommunityRule, communityRulesService } from '../../guidelines/communityRulesService.ts';
import { RulesToAccept } from '../../guidelines/RulesToAccept.tsx';
import { type CommunityEntrance, communityMembershipService } from '../communityMembershipService.ts';
import { EntranceCard } from '../EntranceCard.tsx';
import { membershipCopy } from '../membershipCopy.ts';

type Entrance = CommunityEntrance & { readonly rules: readonly CommunityRule[] };

/** Shows a public community and what it asks of its members, before somebody becomes one. */
export function JoinDialog({ communityId, onClose }: DialogProps & { communityId: string }) {
  const { t, locale } = useTranslation('common');
  const copy = membershipCopy(locale);
  const describe = useCoreSocialError();
  const shell = useShell();
  const [attempt, setAttempt] = useState(0);
  const [entrance, setEntrance] = useState<ServiceResult<Entrance>>();
  const [isAccepted, setAccepted] = useState(false);
  const [isJoining, setJoining] = useState(false);
  const [problem, setProblem] = useState<string>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads anew
  useEffect(() => {
    let isOver = false;
    void readEntrance(communityId).then(found => !isOver && setEntrance(found));
    return () => {
      isOver = true;
    };
  }, [communityId, attempt]);

  function reload() {
    setEntrance(undefined);
    setAccepted(false);
    setAttempt(attempt + 1);
  }

  if (!entrance?.ok) {
    const isMissing = entrance?.error.code === 'COMMUNITY_NOT_FOUND';
    return (
      <Dialog open title={t('address.join')} onClose={onClose}>
        {!entrance && <Skeleton shape="line" rows={6} />}
        {entrance && (isMissing ? t('address.inviteMeta') : <ErrorRetryCard onRetry={reload} />)}
      </Dialog>
    );
  }
  const { name, rules, rulesVersion } = entrance.data;
  const hasRules = rulesVersion !== null && rules.length > 0;

  async function join() {
    const { userId } = shell;
    setJoining(true);
    setProblem(undefined);
    const joined = await communityMembershipService.joinCommunity(communityId, rulesVersion);
    if (shell.userId !== userId) return;
    if (joined.ok) {
      await enterCommunity(shell, communityId, joined.data);
      onClose();
      return;
    }
    setJoining(false);
    const haveRulesChanged = joined.error.code === 'RULES_ACCEPTANCE_REQUIRED';
    setProblem(haveRulesChanged ? copy.rulesChanged : describe(joined.error, true));
    if (haveRulesChanged) reload();
  }
  const actions = (
    <>
      <Button onClick={onClose}>{t('action.cancel')}</Button>
      <Button kind="primary" busy={isJoining} disabled={hasRules && !isAccepted} onClick={join}>
        {t('address.join')}
      </Button>
    </>
  );
  return (
    <Dialog open title={formatCopy(copy.joinTitle, { name })} onClose={onClose} actions={actions}>
      <EntranceCard entrance={entrance.data} />
      {hasRules && (
        <RulesToAccept
          rules={rules}
          version={rulesVersion}
          isAccepted={isAccepted}
          disabled={isJoining}
          onAccept={setAccepted}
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

async function readEntrance(communityId: string): Promise<ServiceResult<Entrance>> {
  const [entrance, published] = await Promise.all([
    communityMembershipService.readEntrance(communityId),
    communityRulesService.loadPublishedRules(communityId),
  ]);
  if (!entrance.ok) return entrance;
  if (!published.ok) return { ok: false, error: { code: 'RULES_UNAVAILABLE', message: published.message } };
  return { ok: true, data: { ...entrance.data, rules: published.rules } };
}
