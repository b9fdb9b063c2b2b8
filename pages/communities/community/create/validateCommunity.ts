import { isUuid } from '#core/values/isUuid.ts';
import { isCommunityKind } from '../../records/communityKind.ts';
import { isCanonicalCommunityTypeSettings } from '../../records/communityTypeSettings.ts';
import { communityTemplates } from '../../rules/communityTemplates.ts';
import {
  type CommunityRuleInput,
  type CreateCommunityInput,
  isRulesVersion,
  type UpdateCommunitySettingsInput,
} from '../communityDetails.ts';

export const normalizeCommunityName = (name: string): string => name.trim().replace(/\s+/g, ' ');

type Check = [isBroken: boolean, message: string];
type ImageTest = (address: string) => boolean;

const findFault = (checks: Check[]): string | undefined => checks.find(([isBroken]) => isBroken)?.[1];

/** What is wrong with a community to be founded; undefined when nothing is. */
export function validateCommunityCreate(input: CreateCommunityInput, isControlled: ImageTest): string | undefined {
  const { creationRequestId, kind, defaultNotificationLevel, typeSettings, rules, rulesVersion, templateId } = input;
  return findFault([
    [
      creationRequestId !== undefined && !isUuid(creationRequestId.trim()),
      'Community creation request ID must be a UUID.',
    ],
    [kind !== undefined && !isCommunityKind(kind), 'Community kind must be text, radio, or podcast.'],
    ...checkName(input.name),
    checkDescription(input.description),
    ...checkImages(input, isControlled),
    [isOther(defaultNotificationLevel, 'all', 'mentions', 'none'), 'Choose a supported default notification level.'],
    [
      typeSettings !== undefined && !isCanonicalCommunityTypeSettings(typeSettings.kind, typeSettings),
      'Community type settings are invalid.',
    ],
    [rulesVersion !== undefined && !isRulesVersion(rulesVersion), 'Rules version must use 1-32 safe characters.'],
    [
      rules !== undefined && (rules.length > 10 || !rules.every(isComplete)),
      'Add up to 10 complete rules with valid titles and text.',
    ],
    [Boolean(input.rulesEnabled) && !rules?.length, 'Publish at least one rule before requiring acceptance.'],
    [
      isOther(input.visibility, 'public', 'private', 'secret'),
      'Community visibility must be public, private, or secret.',
    ],
    [isOther(input.publicReadEnabled, true, false), 'Public read policy must be enabled or disabled.'],
    [isOther(templateId, ...communityTemplates.map(({ id }) => id)), 'Choose a supported community template.'],
  ]);
}

export function validateCommunityUpdate(
  input: UpdateCommunitySettingsInput,
  isControlled: ImageTest,
): string | undefined {
  return findFault([
    [!input.id.trim(), 'Community ID is required.'],
    ...(input.name === undefined ? [] : checkName(input.name)),
    checkDescription(input.description),
    ...checkImages(input, isControlled),
  ]);
}

/** Nothing, or an empty text, was not chosen at all. */
const isOther = <Value>(value: Value | null | undefined, ...supported: Value[]): boolean =>
  value !== undefined && value !== null && value !== '' && !supported.includes(value);

function checkName(given: string): Check[] {
  const name = normalizeCommunityName(given);
  return [
    [!name, 'Community name is required.'],
    [name.length > 80, 'Community name must be 80 characters or fewer.'],
  ];
}

const checkDescription = (description: string | null | undefined): Check => [
  (description ?? '').length > 500,
  'Community description must be 500 characters or fewer.',
];

const checkImages = (
  { iconUrl, bannerUrl }: Pick<CreateCommunityInput, 'iconUrl' | 'bannerUrl'>,
  isControlled: ImageTest,
): Check[] => {
  const isRefused = (address: string | null | undefined) => Boolean(address?.trim()) && !isControlled(address!.trim());
  return [
    [isRefused(iconUrl), 'Community icon must be a controlled HTTPS image upload.'],
    [isRefused(bannerUrl), 'Community banner must be a controlled HTTPS image upload.'],
  ];
};

function isComplete({ title, body }: CommunityRuleInput): boolean {
  const lengths = [title.trim().length, body.trim().length] as const;
  return lengths[0] > 0 && lengths[0] <= 120 && lengths[1] > 0 && lengths[1] <= 2_000;
}
