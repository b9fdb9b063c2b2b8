import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { PlaceLink } from '#shell/links/deepLink.ts';
import type { Destination } from '#shell/navigation/places.ts';
import { loan } from '../lending/loan.ts';
import type { SmallWindow } from '../mainWindow/smallWindows.ts';

/** Whose windows these are. Nobody lends it while nobody is signed in. */
export const signedIn = loan<
  {
    readonly userId: string;
    /** Then nobody may see anything here either. */
    readonly isLocked: boolean;
  },
  {
    /** Shows a place in the main window, for all that a small one has no room for. */
    open(place: Destination): ServiceResult;
    /** Goes there where a link points that somebody has pressed in a small one. */
    follow(link: PlaceLink): ServiceResult;
    /** Offers a file: the host lets nobody but the main window download. */
    save(fileName: string, content: string | Blob, type: string): ServiceResult;
    /** Says what window looks, as long as the person sees it. */
    appear(shown: SmallWindow | undefined): ServiceResult;
  }
>('signedIn');
