import { useState } from 'react';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import { keepRequestId } from '../../contract/keepRequestId.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { type Campaign, type CampaignDraft, campaignDraft } from '../campaign.ts';
import { campaignService } from '../campaignService.ts';

interface Options extends Pick<OwnerSectionProps, 'onWork'> {
  organizationId: string;
  /** As it is stored. Null for a new one. */
  campaign: Campaign | null;
  begin(): CampaignDraft;
  onSaved(campaign: Campaign): void;
}

/** A campaign under somebody's hands, until it is stored. */
export function useCampaignDraft({ organizationId, campaign, begin, onWork, onSaved }: Options) {
  const [draft, setDraft] = useState(() => (campaign ? campaignDraft(campaign, 'campaign') : begin()));
  /** The last draft that reached the backend: only the submission of it may have failed. */
  const [stored, setStored] = useState({ draft: campaign ? draft : undefined, id: campaign?.id ?? null });
  const [[trySave, trySubmit]] = useState(() => [keepRequestId(), keepRequestId()] as const);
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<ServiceError>();

  async function save(): Promise<ServiceResult<Campaign>> {
    const answer = await trySave(JSON.stringify([stored.id, draft]), requestId =>
      campaignService.save(organizationId, stored.id, draft, requestId),
    );
    if (answer.ok) setStored({ draft, id: answer.data.id });
    return answer;
  }
  async function submit(): Promise<ServiceResult<Campaign>> {
    const saved = stored.draft === draft && stored.id ? { ok: true as const, data: { id: stored.id } } : await save();
    if (!saved.ok) return saved;
    const { id } = saved.data;
    return trySubmit(id, requestId => campaignService.act(organizationId, id, 'submit', requestId));
  }
  async function run(work: typeof save): Promise<void> {
    if (isBusy) return;
    setBusy(true);
    setRefusal(undefined);
    onWork({ pending: true });
    const answer = await work();
    onWork({ pending: false });
    setBusy(false);
    if (!answer.ok) return setRefusal(answer.error);
    onWork({ dirty: false });
    onSaved(answer.data);
  }
  return {
    draft,
    isBusy,
    refusal,
    isDirty: draft !== stored.draft,
    change(changes: Partial<CampaignDraft>) {
      setRefusal(undefined);
      setDraft({ ...draft, ...changes });
      onWork({ dirty: true });
    },
    save: () => void run(save),
    submit: () => void run(submit),
  };
}
