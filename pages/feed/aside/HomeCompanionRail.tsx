import { FriendsAround } from './companion/FriendsAround.tsx';
import { HomeNextEventCard } from './companion/HomeNextEventCard.tsx';
import { HomeVoiceMiniCard } from './companion/HomeVoiceMiniCard.tsx';
import { TalkingRooms } from './companion/TalkingRooms.tsx';

/** The person's own people: where they talk, who is here, and when they meet next. */
export const HomeCompanionRail = () => (
  <>
    <HomeVoiceMiniCard />
    <FriendsAround />
    <TalkingRooms />
    <HomeNextEventCard />
  </>
);
