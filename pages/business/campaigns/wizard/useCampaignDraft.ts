import { useEffect, useState } from 'react';
import { isUnclear, keepRequestId } from '#core/backend/keepRequestId.ts';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import type { OwnerSectionProps } from '../../owner/ownerSections.ts';
import { type AdCampaign, type AdCampaignDraft, campaignDraft } from '../campaign.ts';
import { campaignService } from '../campaignService.ts';

interface Options extends Pick<OwnerSectionProps, 'onWork'> {
  organizationId: string;
  /** As it is stored. Null for a new one. */
  campaign: AdCampaign | null;
  begin(): AdCampaignDraft;
  onSaved(campaign: AdCampaign): void;
}

/** A campaign under somebody's hands, until it is stored. */
export function useCampaignDraft({ organizationId, campaign, begin, onWork, onSaved }: Options) {
  const [draft, setDraft] = useState(() => (campaign ? campaignDraft(campaign, 'campaign') : begin()));
  /** The last draft that reached the backend: only the submission of it may have failed. */
  const [stored, setStored] = useState({ draft: campaign ? draft : undefined, id: campaign?.id ?? null });
  /** The first draft of a new campaign, of which nobody knows whether it has arrived. */
  const [sent, setSent] = useState<AdCampaignDraft>();
  const [trySave] = useState(keepRequestId);
  const [trySubmit] = useState(keepRequestId);
  const [isBusy, setBusy] = useState(false);
  const [refusal, setRefusal] = useState<ServiceError>();

  useEffect(() => () => onWork({ dirty: false, pending: false }), [onWork]);

  async function store(id: string | null, wanted: AdCampaignDraft): Promise<ServiceResult<AdCampaign>> {
    const answer = await trySave(JSON.stringify([id, wanted]), requestId =>
      campaignService.save(organizationId, id, wanted, requestId),
    );
    if (answer.ok) setStored({ draft: wanted, id: answer.data.id });
    if (id === null) setSent(isUnclear(answer) ? wanted : undefined);
    return answer;
  }
  async function save(): Promise<ServiceResult<AdCampaign>> {
    if (!sent || sent === draft) return store(stored.id, draft);
    // It may be there already. Asked for again just as it was, it tells its id, and there is no second one.
    const first = await store(null, sent);
    return first.ok ? store(first.data.id, draft) : first;
  }
  async function submit(): Promise<ServiceResult<AdCampaign>> {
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
    change(changes: Partial<AdCampaignDraft>) {
      setRefusal(undefined);
      setDraft({ ...draft, ...changes });
      onWork({ dirty: true });
    },
    save: () => void run(save),
    submit: () => void run(submit),
  };
}
