import { useMemberCount } from '#communities/copy/useMemberCount.ts';
import { CommunityJoinModal } from '#communities/membership/CommunityJoinModal.tsx';
import { useFailure } from '#core/loading/useFailure.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';
import type { FirstCommunities } from '../flow/useFirstCommunities.ts';
import type { Onboarding } from '../flow/useOnboarding.ts';
import { CommunityKinds } from './CommunityKinds.tsx';
import { InvitationField } from './InvitationField.tsx';

interface CommunityStepProps {
  onboarding: Onboarding;
  communities: FirstCommunities;
}

export function OnboardingCommunityStep({ onboarding, communities }: CommunityStepProps) {
  const { t } = useTranslation('common');
  const { t: tAuth } = useTranslation('auth');
  const { draft, change } = onboarding;
  const { strictId, hasFailed, note, closeRules } = communities;
  return (
    <>
      <StepHeading
        eyebrow={t('onboarding.communityEntry')}
        title={t('onboarding.communityTitle')}
        text={t('onboarding.communityBody')}
      />
      <ChoiceCards
        label={t('onboarding.communityEntry')}
        value={draft.startChoice}
        onChange={startChoice => change({ startChoice })}
        options={[
          {
            value: 'createCommunity',
            icon: 'sparkle',
            label: t('onboarding.createCommunity'),
            hint: t('onboarding.createCommunityDescription'),
          },
          {
            value: 'joinInvite',
            icon: 'userPlus',
            label: t('onboarding.joinInvite'),
            hint: t('onboarding.joinInviteDescription'),
          },
          {
            value: 'mentionFeed',
            icon: 'at',
            label: t('onboarding.continueWithoutCommunity'),
            hint: t('onboarding.continueWithoutCommunityDescription'),
          },
        ]}
      />
      {draft.startChoice === 'createCommunity' && (
        <p role="status" className="account-setup-note">
          {t('onboarding.createCommunityNext')}
        </p>
      )}
      {draft.startChoice === 'joinInvite' && (
        <InvitationField text={draft.inviteCode ?? ''} onChange={inviteCode => change({ inviteCode })} />
      )}
      <section>
        <GroupHeading>{tAuth('approved.communitiesTitle')}</GroupHeading>
        <Suggestions communities={communities} />
        {hasFailed && (
          <p role="alert" className="account-setup-fault">
            {tAuth('approved.joinUnavailable')}
          </p>
        )}
      </section>
      <CommunityKinds />
      {strictId && <CommunityJoinModal communityId={strictId} onJoined={note} onClose={closeRules} />}
    </>
  );
}

function Suggestions({ communities: { found, joiningId, join } }: { communities: FirstCommunities }) {
  const { t } = useTranslation('common');
  const { t: tAuth } = useTranslation('auth');
  const countMembers = useMemberCount();
  useFailure(found);
  if (found.state === 'waiting') return <Skeleton rows={3} />;
  if (found.state === 'failed') {
    return (
      <p role="status" className="account-setup-note">
        {t('onboarding.community.suggestionsUnavailable')}
      </p>
    );
  }
  if (!found.data.length) {
    return (
      <p role="status" className="account-setup-note">
        {tAuth('approved.noCommunities')}
      </p>
    );
  }
  return (
    <div className="account-onboarding-rows">
      {found.data.map(community => (
        <ListRow
          key={community.id}
          start={<PlaceMark community={{ ...community, avatarUrl: community.icon }} size={42} />}
          title={community.name}
          detail={countMembers(community.memberCount)}
          end={
            community.isMember ? (
              <span className="account-onboarding-joined">
                <Icon name="check" size="sm" />
                {tAuth('approved.joined')}
              </span>
            ) : (
              <Button
                size="s"
                kind="soft"
                busy={joiningId === community.id}
                disabled={joiningId !== undefined && joiningId !== community.id}
                aria-label={`${tAuth('approved.join')} · ${community.name}`}
                onClick={() => void join(community.id)}
              >
                {tAuth(joiningId === community.id ? 'approved.checking' : 'approved.join')}
              </Button>
            )
          }
        />
      ))}
    </div>
  );
}
