import type { CategoryDraft, DraftCategory } from '../categoryRecords.ts';
import type { CategoryWorkspaceView } from './useCategoryWorkspace.ts';

export interface CategoryDialogProps {
  /** As it is now, or was last. Undefined for a new one. */
  category: DraftCategory | undefined;
  draft: CategoryDraft;
  /** What products are called, by their ids. */
  names: ReadonlyMap<string, string> | undefined;
  change: CategoryWorkspaceView['change'];
  onClose: () => void;
}
