import type { PushReaders } from './exchange.ts';
import { isRecord, isText } from './reader.ts';

export type CompanionWindowType =
  'home' | 'chat' | 'voice' | 'video' | 'community' | 'dock' | 'bubble' | 'settings' | 'notification' | 'gaming';

export interface CompanionWindowRequest {
  type: CompanionWindowType;
  conversationId?: string;
  callId?: string;
  communityId?: string;
  channelId?: string;
  screenShare?: boolean;
}

export interface CompanionWindowContext extends CompanionWindowRequest {
  key: string;
}

export interface OpenedWindow {
  key: string;
  /** False when the window was there already. */
  created: boolean;
}

export interface CompanionPreferences {
  version: 1;
  startupMode: 'main' | 'companion';
  alwaysOnTop: boolean;
  compactDensity: boolean;
  closeToTray: boolean;
  showNotifications: boolean;
  theme: 'light' | 'dark' | 'system';
  /** From 0.85 to 1. */
  windowOpacity: number;
  dockEdge: 'left' | 'right' | 'top' | 'bottom';
  smartCollapse: boolean;
  dockAutoHide: boolean;
  gamingAutoDetect: boolean;
  /** The person's consent; without it the switch above reads as off. */
  gamingAutoDetectionExplicit: boolean;
  gamingProcessNames: readonly string[];
  gamingNotificationPolicy: 'direct-messages' | 'room-messages' | 'mute';
  shortcuts: { toggleMode: string; quickReply: string; muteToggle: string };
}

type CompanionPreferencesPatch = Partial<Omit<CompanionPreferences, 'shortcuts'>> & {
  shortcuts?: Partial<CompanionPreferences['shortcuts']>;
};

export type DockLayout = 'collapsed' | 'rail' | 'expanded';

interface WindowBounds {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** What a page may broadcast. */
export const companionTopics = [
  'friends',
  'presence',
  'direct-messages',
  'communities',
  'calls',
  'preferences',
  'auth',
  'quick-reply',
  'mute-toggle',
] as const;

type CompanionTopic = (typeof companionTopics)[number];

export interface CompanionEvent {
  /** `window-taken`: a window that stood ready now has something to show, which its context tells. */
  topic: CompanionTopic | 'screen-share-request' | 'gaming-quick-reply' | 'gaming-voice' | 'window-taken';
  /** The moment in milliseconds. */
  revision: number;
}

type Done<Fields> = ({ ok: true } & Fields) | { ok: false };

/** These answer plain values and fail with sentences. */
export interface CompanionRequests {
  /** Null for the main window. */
  companionGetContext(): CompanionWindowContext | null;
  companionEnterMode(): OpenedWindow & { mainWindowHidden: boolean };
  /** Somebody sees the way to a conversation's own window, and may take it in a moment. */
  companionExpectWindow(): void;
  companionOpenWindow(request: CompanionWindowRequest): OpenedWindow;
  companionOpenProfile(person: { username?: string }): boolean;
  companionCloseWindow(): boolean;
  companionReturnToMain(): boolean;
  companionGetPreferences(): CompanionPreferences;
  companionSetPreferences(patch: CompanionPreferencesPatch): CompanionPreferences;
  companionSetAlwaysOnTop(change: boolean | { value: boolean; persistGlobal?: boolean }): CompanionPreferences;
  companionBroadcast(event: { topic: CompanionTopic }): CompanionEvent;
  companionSetDockLayout(layout: DockLayout): Done<{ layout: DockLayout; bounds: WindowBounds }>;
  companionSetWindowBounds(bounds: Partial<WindowBounds> & { alwaysOnTop?: boolean }): Done<{ bounds: WindowBounds }>;
  companionSetClickThrough(enabled: boolean): Done<{ enabled: boolean }>;
}

export interface CompanionPushes {
  /** Empty when no conversation window has the focus. */
  companionFocusChanged: { conversationId: string };
  companionEvent: CompanionEvent;
}

export const companionPushes: PushReaders<CompanionPushes> = {
  companionFocusChanged: value => ({
    conversationId: isRecord(value) && isText(value.conversationId) ? value.conversationId : '',
  }),
  // Comes from the host alone, so what it carries isn't looked at.
  companionEvent: value => value as CompanionEvent,
};
