import type { Services } from '../../core/module.ts';
import { sponsored_live_agreements } from '../../modules/creator/sponsoredLive.ts';
import { idOf } from '../people.ts';
import { workshop } from '../products.ts';

/** A workshop that would like to be seen in somebody's stream. */
export function addSponsorOffers({ db }: Services): void {
  db(sponsored_live_agreements).insert({
    organization_id: workshop.organization_id,
    creator_id: idOf('mira'),
    subject: 'An evening of painting by the light of one of our lamps',
  });
}
