import type { ServiceResult } from '#core/values/serviceResult.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { eventService } from '../../events/eventService.ts';
import { comeToOwnEvent } from '../comeToOwnEvent.ts';
import { type EventDraft, toEventInput } from './eventDraft.ts';

/** The picture first: an event must not stand there without the one that was chosen for it. */
export async function storeEvent(
  draft: EventDraft,
  status: 'draft' | 'published',
): Promise<ServiceResult<CommunityEvent>> {
  const isNew = draft.cover instanceof File;
  const cover = isNew ? await eventService.uploadCover(draft.cover) : ({ ok: true, data: draft.cover } as const);
  if (!cover.ok) return cover;
  return comeToOwnEvent(await eventService.createEvent({ ...toEventInput(draft, status), coverImage: cover.data }));
}
