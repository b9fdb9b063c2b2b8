import { readableList } from '#core/backend/forgivingFields.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { one, record, text, type ValueOf } from '#core/values/replyFields.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type CatalogueItem, catalogueItem } from '../catalogue/catalogueService.ts';
import { createBusinessCalls, type Fresh } from '../contract/businessCalls.ts';
import { nameState, publishedState } from '../contract/publishedState.ts';
import { emptyPresentation, scenes, slides } from './presentationContent.ts';

const reply = record({
  kind: one('profile_taxonomy_content'),
  ...publishedState,
  content: record({
    businessSlug: text(128),
    referencedProducts: readableList(catalogueItem),
    presentation: record({ state: text(40), slides, scenes }),
  }),
});

/** What a business puts in front of everything else on its page. */
export interface ShownPresentation {
  readonly slides: ValueOf<typeof slides>;
  readonly scenes: ValueOf<typeof scenes>;
  /** What they show, as far as it can still be seen. */
  readonly products: readonly CatalogueItem[];
}

export interface ReadShowcase extends ShownPresentation {
  /** The state of the business that it shows. */
  readonly madeFrom: string;
}

/** Leaves out what nobody can see any more. */
export function buildProfilePresentationModel(
  { slides, scenes }: Pick<ShownPresentation, 'slides' | 'scenes'>,
  products: readonly CatalogueItem[],
): ShownPresentation {
  const isVisible = ({ productId }: { productId: string }) => products.some(one => one.productId === productId);
  const filled = scenes.map(scene => ({ ...scene, items: scene.items.filter(isVisible) }));
  return { slides: slides.filter(isVisible), scenes: filled.filter(({ items }) => items.length > 0), products };
}

const unreadable = failure('INVALID_RESPONSE', 'The showcase of a business is not the one that was asked for.');

export function createShowcaseService(backend: Pick<ServiceBackend, 'getClient'>) {
  const { readPublic } = createBusinessCalls(backend);
  return {
    /** Null for a business that nobody can see. */
    async read(businessSlug: string): Promise<ServiceResult<Fresh<ReadShowcase> | null>> {
      const answer = await readPublic(
        'get_public_business_profile_content_v2',
        {
          target_business_slug: businessSlug,
          target_country_code: null,
          // The posts are read by themselves, page by page.
          target_posts_cursor: null,
          target_posts_limit: 1,
        },
        'businessProfileTaxonomyPublic',
        reply,
      );
      if (!answer.ok) return answer;
      if (!answer.data) return { ok: true, data: null };
      const { content, ...state } = answer.data.data;
      const { businessSlug: slug, presentation, referencedProducts: products } = content;
      if (slug !== businessSlug) return unreadable;
      const shown = buildProfilePresentationModel(
        presentation.state === 'ready' ? presentation : emptyPresentation,
        products,
      );
      return { ok: true, data: { data: { ...shown, madeFrom: nameState(state) }, until: answer.data.until } };
    },
  };
}

export const showcaseService: ReturnType<typeof createShowcaseService> = createShowcaseService(serviceBackend);
