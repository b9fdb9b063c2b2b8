export const FEEDBACK_ISSUE_TYPES = [
  'install_package',
  'startup_crash',
  'login_auth',
  'community_channel',
  'messaging',
  'upload',
  'mention_feed',
  'profile_page',
  'permissions_rls',
  'voice',
  'screen_share',
  'performance',
  'ui_layout',
  'accessibility',
  'security_privacy',
  'legal_policy',
  'other',
] as const;
export const FEEDBACK_SEVERITIES = ['blocker', 'critical', 'major', 'minor', 'suggestion'] as const;

/** What somebody tells of a problem, for whoever helps them. */
export interface SupportFeedback {
  /** `bug` is what people write from the help screen, where they choose no kind. */
  readonly issueType: (typeof FEEDBACK_ISSUE_TYPES)[number] | 'bug';
  readonly severity?: (typeof FEEDBACK_SEVERITIES)[number];
  readonly title: string;
  readonly description: string;
  readonly stepsToReproduce?: string;
  readonly expectedResult?: string;
  readonly actualResult?: string;
  readonly screenshotReference?: string | undefined;
  readonly includeDiagnostics: boolean;
  readonly includeLogs: boolean;
}
