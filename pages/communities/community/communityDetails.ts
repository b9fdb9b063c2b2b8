import type { CommunityKind } from '../records/communityKind.ts';
import type { CommunityVisibility, NotificationLevel } from '../records/communityRecord.ts';
import type { CommunityTypeSettings } from '../records/communityTypeSettings.ts';

/** A rule as people write it. */
export interface CommunityRuleInput {
  title: string;
  body: string;
  required: boolean;
}

/** Whoever joins has to name it, so it can't be empty. */
export const isRulesVersion = (version: string): boolean => /^[\w.-]{1,32}$/.test(version);

interface CommunityDetails {
  description?: string | null;
  iconUrl?: string | null;
  bannerUrl?: string | null;
  visibility?: CommunityVisibility;
  publicReadEnabled?: boolean;
  defaultNotificationLevel?: NotificationLevel;
  typeSettings?: CommunityTypeSettings;
  rulesEnabled?: boolean;
  rulesVersion?: string;
  rules?: readonly CommunityRuleInput[];
}

export interface CreateCommunityInput extends CommunityDetails {
  name: string;
  kind?: CommunityKind;
  accentColor?: string;
  templateId?: string | null;
  /** The public address that the creator wishes for. */
  requestedSlug?: string;
  /** Repeated requests of one id make one community. */
  creationRequestId?: string;
  /** Who is signed in as far as the caller knows. */
  expectedUserId?: string;
}

/** What is absent stays as it is stored. */
export interface UpdateCommunitySettingsInput extends Omit<CommunityDetails, 'typeSettings' | 'rules'> {
  id: string;
  name?: string;
  /** Answers them as they are to be, from those that are published by then. */
  rules?: (published: readonly CommunityRuleInput[]) => readonly CommunityRuleInput[];
  typeSettings?: Partial<CommunityTypeSettings>;
}
