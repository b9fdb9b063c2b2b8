/** A conversation and a channel of which the run's account has read the first of three messages. */
export interface SocialFixture {
  conversationId: string;
  communityId: string;
  channelId: string;
  /** The oldest first. */
  dmIds: readonly string[];
  channelIds: readonly string[];
  dmLast: string;
  communityName: string;
  channelName: string;
  /** What somebody else writes during the run, and what the account answers. */
  peerBody: string;
  replyBody: string;
}

/** What the page does and answers when it is walked through. */
export interface WalkSteps {
  snapshot(): object;
  dismissSetup(): Promise<object>;
  login(): Promise<object>;
  enterApp(): Promise<object>;
  closeOverlays(): void;
  openNav(key: string): Promise<object>;
  openSettings(section?: string): Promise<object>;
  setTheme(mode: 'light' | 'dark' | 'system'): Promise<object>;
  setLocale(code: string): Promise<object>;
  hideSummary(): Promise<object>;
  showSummary(): Promise<object>;
  openNotifications(): Promise<object>;
  openSearch(): Promise<object>;
  openFirstConversation(fixture: SocialFixture | null): Promise<object>;
  openFixtureCommunity(fixture: SocialFixture | null): Promise<object>;
  exerciseCommunityChat(fixture: SocialFixture | null, peerMessage: string | null): Promise<object>;
  openProfile(): Promise<object>;
  openEventsCreate(): Promise<object>;
  openLegal(): Promise<object>;
  focusInfo(): object;
  recoveryClick(): object;
  textAudit(): object;
}
