import { localPageStorage } from '#core/storage/pageStorage.ts';
import { isRecord } from '#core/values/isRecord.ts';
import type { CommunitySection, SectionedKind, SectionVisibility } from '../communitySection.ts';

type Template = readonly [type: string, label: string, visibility: SectionVisibility, isRequired?: true];

/** What every community of the kind begins with. */
const sectionTemplates: Record<SectionedKind, readonly Template[]> = {
  radio: [
    ['radio_programs', 'Programs', 'public', true],
    ['radio_schedule', 'Schedule', 'public', true],
    ['radio_hosts', 'Hosts', 'members'],
    ['radio_listener_chat', 'Listener chat', 'members'],
  ],
  podcast: [
    ['podcast_series', 'Series', 'public', true],
    ['podcast_episodes', 'Episodes', 'public', true],
    ['podcast_drafts', 'Drafts', 'managers'],
    ['podcast_publishers', 'Publishers', 'members'],
    ['podcast_listener_discussion', 'Listener discussion', 'members'],
  ],
};

type Sections = readonly CommunitySection[];

/** The sections of communities of the demo data, kept on this device. */
export function createDemoSections() {
  const kept = new Map<string, Sections>();
  const keyOf = (communityId: string) => `zuvan.community-structure.v1.${communityId}`;

  /** Gives every section its place. What can't be stored lives as long as the page. */
  function save(communityId: string, sections: Sections): Sections {
    const numbered = sections.map((section, position) => ({ ...section, position }));
    kept.set(communityId, numbered);
    localPageStorage.writeJson(keyOf(communityId), numbered);
    return numbered;
  }

  function readStored(communityId: string, kind: SectionedKind): Sections | undefined {
    const stored = localPageStorage.readJson(keyOf(communityId));
    if (!Array.isArray(stored)) return undefined;
    const sections: CommunitySection[] = stored.filter(item => isRecord(item) && item.communityKind === kind);
    return sections.sort((one, other) => one.position - other.position);
  }

  function list(communityId: string, kind: SectionedKind): Sections {
    const known = kept.get(communityId) ?? readStored(communityId, kind);
    if (!known) return restore(communityId, kind, []);
    kept.set(communityId, known);
    return known;
  }

  function restore(communityId: string, kind: SectionedKind, sections = list(communityId, kind)): Sections {
    const now = new Date().toISOString();
    const missing = sectionTemplates[kind].filter(
      ([type]) => !sections.some(({ sectionType }) => sectionType === type),
    );
    const added = missing.map(([sectionType, label, visibility, isRequired = false], position) => ({
      id: `mock-section-${communityId}-${sectionType}`,
      communityId,
      communityKind: kind,
      sectionType,
      label,
      position,
      visibility,
      isEnabled: true,
      isRequired,
      createdAt: now,
      updatedAt: now,
    }));
    return save(communityId, [...sections, ...added]);
  }

  return {
    list,
    restore: (communityId: string, kind: SectionedKind) => restore(communityId, kind),

    update(section: CommunitySection, changes: Partial<CommunitySection>): CommunitySection {
      const { communityId, communityKind } = section;
      const next = { ...section, ...changes, updatedAt: new Date().toISOString() };
      save(
        communityId,
        list(communityId, communityKind).map(one => (one.id === section.id ? next : one)),
      );
      return next;
    },

    move({ id, communityId, communityKind }: CommunitySection, direction: 'up' | 'down'): Sections {
      const sections = list(communityId, communityKind);
      const from = sections.findIndex(section => section.id === id);
      const to = direction === 'up' ? from - 1 : from + 1;
      const [section, neighbour] = [sections[from], sections[to]];
      return section && neighbour ? save(communityId, sections.with(from, neighbour).with(to, section)) : sections;
    },

    remove({ id, communityId, communityKind }: CommunitySection): void {
      save(
        communityId,
        list(communityId, communityKind).filter(section => section.id !== id),
      );
    },
  };
}
