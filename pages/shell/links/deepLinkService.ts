import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { type DeepLinkParseResult, isSignInLink, type PlaceLink, refuse, type SignInLink } from './deepLink.ts';
import { keepInvitations } from './keepInvitations.ts';
import { createLinkMailbox, type Guest } from './linkMailbox.ts';
import { parseDeepLink } from './parseDeepLink.ts';

export interface DeepLinkService {
  parseDeepLink(link: string): DeepLinkParseResult;
  /**
   * Opens what a message, a notification or a screen points to. Links that sign somebody in are refused: whoever writes
   * a message could move its reader into another account.
   */
  handleDeepLink(link: string): DeepLinkParseResult;
  /** What waits for somebody to sign in, by the links as they came. */
  readonly waitingPlaces: ReadableStore<ReadonlyMap<string, PlaceLink>>;
  /** Somebody has registered with this address: what waits is theirs, also if others sign in before them. */
  reservePlaces(email: string): void;
  /** Tells who is signed in. */
  admit(guest: Guest | undefined): void;
  /** For the one who opens places: those that came before come first. Answers the function that ends it. */
  readPlaces(listener: (link: PlaceLink) => void): () => void;
  /** For the one who lets people in. These links come only from the system and from the page's own address. */
  readSignIns(listener: (link: SignInLink) => void): () => void;
  /** Begins to take links from the system; a later call changes nothing. Answers the function that ends it. */
  startNativeListener(): () => void;
}

const isAuthReturn = (path: string) => /^\/auth\/(callback|reset-password|verify-email)$/.test(path);

export function createDeepLinkService(): DeepLinkService {
  const places = createLinkMailbox<PlaceLink>();
  const signIns = createLinkMailbox<SignInLink>();
  let stop: (() => void) | undefined;

  function receive(link: string): void {
    const result = parseDeepLink(link);
    if (!result.ok) loggingService.logWarn('A link from outside leads nowhere', { code: result.reason });
    else if (isSignInLink(result.action)) signIns.post(link, result.action);
    else places.post(link, result.action);
  }

  /** In a browser somebody comes back from a provider or a mail to the page itself. What they bring is used once. */
  function readOwnAddress(): void {
    const { pathname, href } = location;
    if (!isAuthReturn(pathname)) return;
    receive(href);
    history.replaceState(history.state, '', isWebRuntime() ? `${pathname}?app=1` : pathname);
  }

  return {
    parseDeepLink,
    handleDeepLink(link) {
      const result = parseDeepLink(link);
      if (!result.ok) return result;
      if (isSignInLink(result.action)) return refuse('UNSUPPORTED_DEEP_LINK_ROUTE');
      places.post(link, result.action);
      return result;
    },
    waitingPlaces: places.waiting,
    reservePlaces: places.reserve,
    admit: places.admit,
    readPlaces: places.read,
    readSignIns: signIns.read,
    startNativeListener() {
      if (stop) return stop;
      const stopKeeping = keepInvitations(places);
      const links = bridge()?.deepLinks;
      if (!links) readOwnAddress();
      const stopListening = links?.onOpen(receive);
      stop = () => {
        stopKeeping();
        stopListening?.();
      };
      return stop;
    },
  };
}

export const deepLinkService = createDeepLinkService();
