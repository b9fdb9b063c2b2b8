import { isDemoDataSource } from '#core/config/dataSourceService.ts';
import { createWorkspaceCommunity } from '#shell/communities/createWorkspaceCommunity.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { openCommunity } from '#shell/navigation/openCommunity.ts';
import { systemText } from '#shell/notices/systemText.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { communityBrandingService } from '../branding/communityBrandingService.ts';
import type { CreateCommunityInput } from '../community/communityDetails.ts';
import { communityService } from '../community/communityService.ts';

export interface CreateCommunitySubmission extends CreateCommunityInput {
  creationRequestId: string;
  iconFile?: File | undefined;
}

export type FoundingAnswer = { ok: true } | { ok: false; error: string };

/** Makes the community, gives it its logo and opens it. */
export async function foundCommunity(shell: Shell, submission: CreateCommunitySubmission): Promise<FoundingAnswer> {
  const { iconFile, ...input } = submission;
  const { workspace, userId } = shell;
  const before = new Set(workspace.communities.getSnapshot().map(community => community.id));
  const iconUrl = isDemoDataSource && iconFile ? await uploadDraft(iconFile) : null;
  const answer = await communityService.createCommunity({
    ...input,
    iconUrl,
    ...(userId && { expectedUserId: userId }),
  });
  // Somebody else has signed in: the dialog is gone, and the community stands in its founder's list.
  if (!userId || shell.userId !== userId) return { ok: true };
  if (!answer.ok) {
    const isFounded = answer.error.code === 'COMMUNITY_CREATION_KEY_CONFLICT' && (await openNewest(shell, before));
    if (!isFounded) return { ok: false, error: answer.error.message };
    pushToast(answer.error.message, 'info');
    return { ok: true };
  }
  const record = { ...answer.data, currentUserMembershipUserId: userId };
  workspace.communities.addCommunity(createWorkspaceCommunity(record, { includeTemplateChannels: isDemoDataSource }));
  if (iconFile && !isDemoDataSource) void giveLogo(shell, record.id, iconFile);
  await openCommunity(shell, record.id);
  const kind = systemText(`onboarding.kind.${record.kind}.label`);
  pushToast(systemText('system.communityCreated', { name: record.name, kind }), 'success');
  return { ok: true };
}

async function uploadDraft(file: File): Promise<string | null> {
  const upload = await communityBrandingService.upload('draft', 'icon', file);
  return upload.ok ? upload.data.url : null;
}

/** An earlier try had founded it, but its answer got lost. */
async function openNewest(shell: Shell, before: ReadonlySet<string>): Promise<boolean> {
  const { workspace, userId } = shell;
  await workspace.reloadCommunities();
  const founded = workspace.communities.getSnapshot().find(({ id, ownerId }) => ownerId === userId && !before.has(id));
  return founded !== undefined && openCommunity(shell, founded.id);
}

/** The community stands even without: the person is told and can try again in its settings. */
async function giveLogo({ workspace }: Shell, communityId: string, file: File): Promise<void> {
  const upload = await communityBrandingService.upload(communityId, 'icon', file);
  if (!upload.ok) return void pushToast(systemText('system.communityLogoUploadFailed'), 'error');
  const { url, storagePath } = upload.data;
  const saved = await communityService.updateCommunitySettings({ id: communityId, iconUrl: url });
  if (saved.ok) return workspace.communities.patchCommunity(communityId, { icon: url });
  pushToast(systemText('system.communityLogoSaveFailed'), 'error');
  if (storagePath) await communityBrandingService.remove(storagePath);
}
