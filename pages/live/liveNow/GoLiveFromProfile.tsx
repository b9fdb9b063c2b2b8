import type { ProfilePieceProps } from '#people/profile/profilePlaces.ts';
import { GoLiveButton } from './GoLiveButton.tsx';

export const GoLiveFromProfile = ({ isOwn }: Pick<ProfilePieceProps, 'isOwn'>) => isOwn && <GoLiveButton />;
