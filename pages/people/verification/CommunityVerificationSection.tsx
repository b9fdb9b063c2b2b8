import type { ManagementSectionProps } from '#communities/management/managementSection.ts';
import { VerificationRequestPanel } from './VerificationRequestPanel.tsx';

export const CommunityVerificationSection = ({ community, setUnsaved }: ManagementSectionProps) => (
  <VerificationRequestPanel
    key={community.id}
    target={{ kind: 'community', id: community.id }}
    onUnsaved={setUnsaved}
  />
);
