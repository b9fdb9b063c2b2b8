import type { CommunityKind } from '../records/communityKind.ts';

/** Radio and podcast communities have sections where others have channels. */
export type SectionedKind = Exclude<CommunityKind, 'text'>;
type SectionVisibility = 'public' | 'members' | 'managers';

export interface CommunitySection {
  readonly id: string;
  readonly communityId: string;
  readonly communityKind: SectionedKind;
  readonly sectionType: string;
  readonly label: string;
  readonly position: number;
  readonly visibility: SectionVisibility;
  readonly isEnabled: boolean;
  /** Neither disabled nor deleted: people would find no way back. */
  readonly isRequired: boolean;
  readonly createdAt: string;
  readonly updatedAt: string;
}

export interface SectionRecord {
  id: string;
  community_id: string;
  community_kind: SectionedKind;
  section_type: string;
  label: string;
  position: number;
  visibility: SectionVisibility;
  is_enabled: boolean;
  is_required: boolean;
  created_at: string;
  updated_at: string;
}

export const mapSectionRow = (row: SectionRecord): CommunitySection => ({
  id: row.id,
  communityId: row.community_id,
  communityKind: row.community_kind,
  sectionType: row.section_type,
  label: row.label,
  position: row.position,
  visibility: row.visibility,
  isEnabled: row.is_enabled,
  isRequired: row.is_required,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
});
