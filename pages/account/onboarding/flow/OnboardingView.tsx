import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { FriendPerson } from '#people/relations/friendState.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { useImageAddress } from '#ui/media/useImageAddress.ts';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { UserAvatar } from '#ui/people/UserAvatar.tsx';
import { Lake } from '../../setup/Lake.tsx';
import { ReachCircles } from '../../setup/ReachCircles.tsx';
import { Table } from '../../setup/Table.tsx';
import { Face } from '../steps/Face.tsx';
import { ProfileCard } from '../steps/ProfileCard.tsx';
import type { FirstCommunities } from './useFirstCommunities.ts';
import type { Onboarding } from './useOnboarding.ts';
import './OnboardingView.css';

const scenes = {
  profile: { sun: [130, 300], boat: [430, 706, 0.8] },
  theme: { sun: [170, 250], boat: [430, 706, 0.8] },
  community: { sun: [400, 130], boat: [300, 716, 0.7] },
  follow: { sun: [500, 220], boat: [90, 706, 0.7] },
  privacy: { sun: [530, 330], boat: [-140, 700, 0.7] },
  finish: { sun: [278, 452], boat: [300, 700, 0.6] },
} as const;
const plots = [
  [150, 560, 1],
  [420, 548, 1.1],
  [285, 572, 0.9],
] as const;
/** With oneself. */
const mostSeats = 5;

interface OnboardingViewProps {
  onboarding: Onboarding;
  communities: FirstCommunities;
  people: readonly FriendPerson[];
}

/** Shows what each choice does: the card that others see, houses that one has joined, people at one's table. */
export function OnboardingView({ onboarding, communities: { found }, people }: OnboardingViewProps) {
  const { t } = useTranslation('common');
  const { userId } = useShell();
  const { draft, step, photo } = onboarding;
  const photoAddress = useImageAddress(photo);
  const scene = scenes[step.id];
  const homes = found.state === 'there' ? found.data.filter(({ isMember }) => isMember) : [];
  const guests = people.filter(person => draft.followedUserIds.includes(person.userId)).slice(0, mostSeats - 1);
  const isFinish = step.id === 'finish';
  const faces = guests.map(person => <Face key={person.userId} person={person} size={112} />);
  const drawOwn = (size: 48 | 112, mark?: ReactNode) => (
    <UserAvatar
      key={userId}
      displayName={draft.profile.displayName}
      seed={userId}
      pictures={[photoAddress]}
      size={size}
      alt=""
    >
      {mark}
    </UserAvatar>
  );
  const seated = isFinish ? faces.toSpliced(Math.ceil(faces.length / 2), 0, drawOwn(112)) : faces;

  return (
    <section className="account-setup-view" aria-label={t('onboarding.preview')}>
      {/* The first half stays light whatever the window is. */}
      <div data-theme={step.id === 'theme' ? 'light' : undefined}>
        <Lake
          {...scene}
          isEvening={isFinish}
          farShore={
            step.id === 'community' &&
            plots.map(([x, y, scale], index) => {
              const home = homes[index];
              return (
                home && (
                  <g
                    key={home.id}
                    className="account-onboarding-house"
                    transform={`translate(${x} ${y}) scale(${scale})`}
                  >
                    <path d="M-62 4 0-48 62 4z" />
                    <path d="M-48 0h96v92h-96z" />
                    <foreignObject x="-34" y="10" width="68" height="68">
                      <PlaceMark community={{ ...home, avatarUrl: home.icon }} size={68} />
                    </foreignObject>
                  </g>
                )
              );
            })
          }
          nearShore={isFinish || step.id === 'follow' ? <Table isLaid={isFinish}>{seated}</Table> : undefined}
        />
      </div>
      {step.id === 'theme' && (
        <div data-theme="dark">
          <Lake sun={[430, 250]} boat={scene.boat} />
        </div>
      )}
      {step.id === 'privacy' && <ReachCircles name={draft.profile.displayName} face={mark => drawOwn(48, mark)} />}
      {step.id === 'profile' && <ProfileCard onboarding={onboarding} photoAddress={photoAddress} />}
    </section>
  );
}
