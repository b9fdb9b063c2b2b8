/** As plans store it: one of the states waits for somebody's approval. */
export const pending = 'ONAY BEKLİYOR';

/** As plans store it: nobody takes care of it yet. */
export const unassigned = 'Atanmadı';

export const STATUS_VALUES = ['PASS', 'REVIEW', 'BLOCKED', pending] as const;
export type Status = (typeof STATUS_VALUES)[number];

export const programs = ['partner', 'ambassador', 'publisher'] as const;
export type Program = (typeof programs)[number];

/** The same in every language. */
export const programNames: Readonly<Record<Program, string>> = {
  partner: 'Partner',
  ambassador: 'Ambassador',
  publisher: 'Creator / Publisher',
};

/** The way of a person through a program, from the application to the money. */
export const stages = [
  'application',
  'profile',
  'social',
  'ai',
  'eligibility',
  'offer',
  'contract',
  'campaign',
  'live',
  'performance',
  'commission',
  'reward',
  'payout',
] as const;
export type Stage = (typeof stages)[number];

export const formats = ['Gönderi', 'Hikâye', 'Reel'] as const;
export type Format = (typeof formats)[number];

/** How a stranger becomes a member. */
export const growthStages = ['reach', 'visit', 'download_verified', 'desktop_first_open', 'registration'] as const;
export type GrowthStage = (typeof growthStages)[number];

export const valueKinds = ['estimate', 'reported', 'verified'] as const;
export type ValueKind = (typeof valueKinds)[number];
