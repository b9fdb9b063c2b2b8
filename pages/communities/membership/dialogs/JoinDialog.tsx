import { useEffect, useState } from 'react';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useCoreSocialError } from '#shell/notices/socialError.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { ErrorRetryCard } from '#ui/notices/ErrorStateCard.tsx';
import { type CommunityRule, communityRulesService } from '../../guidelines/communityRulesService.ts';
import { PublishedRules } from '../../guidelines/PublishedRules.tsx';
import { type CommunityEntrance, communityMembershipService } from '../communityMembershipService.ts';
import { EntranceCard } from '../EntranceCard.tsx';
import { EntranceDialog } from '../EntranceDialog.tsx';
import { enterCommunity, requestAccess } from '../membershipActions.ts';
import { membershipCopy } from '../membershipCopy.ts';

type Entrance = CommunityEntrance & { readonly rules: readonly CommunityRule[] };

/** Shows a public community and what it asks of its members, before somebody becomes one. */
export function JoinDialog({ communityId, onClose }: DialogProps & { communityId: string }) {
  const { t, locale } = useTranslation('common');
  const { t: tCommunity } = useTranslation('community');
  const copy = membershipCopy(locale);
  const describe = useCoreSocialError();
  const shell = useShell();
  const [attempt, setAttempt] = useState(0);
  const [answer, setAnswer] = useState<ServiceResult<Entrance>>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt reads anew
  useEffect(() => {
    let isOver = false;
    void readEntrance(communityId).then(found => !isOver && setAnswer(found));
    return () => {
      isOver = true;
    };
  }, [communityId, attempt]);

  const entrance = answer?.ok ? answer.data : undefined;
  const rulesVersion = entrance?.rules.length ? entrance.rulesVersion : null;
  const isByRequest = entrance?.isByRequest === true;

  async function join(): Promise<string | undefined> {
    if (entrance?.isByRequest) {
      await requestAccess(shell, communityId, entrance.name);
      return undefined;
    }
    const joined = await communityMembershipService.joinCommunity(communityId, entrance?.rulesVersion);
    if (shell.hasEnded) return undefined;
    if (joined.ok) {
      await enterCommunity(shell, communityId, joined.data);
      return undefined;
    }
    if (joined.error.code !== 'RULES_ACCEPTANCE_REQUIRED') return describe(joined.error, true);
    setAttempt(attempt + 1);
    return copy.rulesChanged;
  }
  return (
    <EntranceDialog
      title={entrance ? copy.joinTitle({ name: entrance.name }) : t('address.join')}
      subject={entrance}
      consents={rulesVersion === null || isByRequest ? [] : [tCommunity('privateInvite.acceptRules')]}
      verb={isByRequest ? tCommunity('discovery.requestAccess') : t('address.join')}
      onJoin={join}
      onClose={onClose}
    >
      {!answer && <Skeleton shape="line" rows={6} />}
      {answer && !answer.ok && answer.error.code === 'COMMUNITY_NOT_FOUND' && t('address.inviteMeta')}
      {answer && !answer.ok && answer.error.code !== 'COMMUNITY_NOT_FOUND' && (
        <ErrorRetryCard onRetry={() => setAttempt(attempt + 1)} />
      )}
      {entrance && <EntranceCard entrance={entrance} />}
      {entrance && rulesVersion !== null && <PublishedRules rules={entrance.rules} version={rulesVersion} />}
    </EntranceDialog>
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
