import type { UiLanguageCode } from '#contract/languages.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { Load } from '#shell/kernel/feature.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { slot } from '#shell/kernel/slot.ts';
import type { IconName } from '#ui/icons/drawings.ts';
import type { WorkspaceWork } from '#ui/navigationGuard/navigationGuard.ts';
import type { TeamRole } from './teamRoles.ts';

export type OwnerSectionKey =
  | 'overview'
  | 'products'
  | 'categories'
  | 'presentation'
  | 'questions'
  | 'campaigns'
  | 'attribution'
  | 'team'
  | 'settings';

/** A business as its own team sees it, whether or not it has a public page. */
export interface OwnBusiness {
  readonly organizationId: string;
  readonly displayName: string;
  /** By which everybody finds its page. Null while it has none. */
  readonly publicSlug: string | null;
}

export interface SectionWork extends Partial<WorkspaceWork> {
  readonly kept?: boolean;
}

export interface OwnerSectionProps {
  readonly business: OwnBusiness;
  /** Of the person who looks at it. Undefined while nobody could say. */
  readonly role: TeamRole | undefined;
  /** Whether this role changes what the section shows. The backend decides again. */
  readonly mayChange: boolean;
  /**
   * People are asked before they leave unsaved input (`dirty`), unless it comes back with the section (`kept`), and wait
   * for changes under way (`pending`). Always the same function; a section that is gone has nothing to report.
   */
  readonly onWork: (work: SectionWork) => void;
  /** What is open in the section, as part of the place: links and notices lead there, and the menu leads back. */
  readonly itemId: string | undefined;
  readonly openItem: (itemId?: string) => void;
  /** For whoever has changed the business itself: its name, its address, or whether it is there. */
  readonly onChanged: () => void;
}

/** One section of the workspace of those who run a business. */
export interface OwnerSection {
  readonly key: OwnerSectionKey;
  readonly icon: IconName;
  label(locale: UiLanguageCode): string;
  /** Who sees it. Without it the whole team does. */
  readonly roles?: readonly TeamRole[];
  /** For what not every backend has: asks whether it is there for this person and business. Fails only if nobody knows. */
  readonly isOffered?: (organizationId: string, shell: Shell) => Promise<ServiceResult<boolean>>;
  /** Who changes what it shows. Without it whoever sees it. */
  readonly editors?: readonly TeamRole[];
  readonly load: Load<OwnerSectionProps>;
}

export const ownerSections = slot<OwnerSection>('ownerSections');
