/*
 * Keeps the presentation of each business in two tables, the one draft that its team works on and
 * the revisions handed in from it, and describes them for the team and for everybody. The draft's
 * row also points to the published revision, so the public view is read from that revision's copy
 * and never from the draft. The hash ties a decision to publish to the exact revision seen, and
 * the checks for submitting are shared with the editor, so that it offers what the write would
 * accept.
 */
import type { TeamRole } from '#business/owner/teamRoles.ts';
import {
  emptyPresentation,
  listProducts,
  type PresentationContent,
} from '#business/presentation/presentationContent.ts';
import { productEditors, productPublishers } from '#business/products/productRoles.ts';
import type { Database } from '../../core/database.ts';
import { id, int, json, now, oneOf, type Row, table, text, time, uuid } from '../../core/schema.ts';
import { business_profiles } from './businesses.ts';
import { describeProduct, listPublicProducts } from './products.ts';
import { digestOf } from './replies.ts';

/** How a business presents itself on its page, as its team is writing it, and which revision everybody sees. */
export const business_presentations = table({
  organization_id: uuid.pk.refs('business_profiles', 'cascade'),
  /** Rises with every change. */
  version: int.default(0),
  content: json<PresentationContent>(),
  updated_at: now,
  published_revision_id: uuid.null.refs('business_presentation_revisions'),
  /** Rises whenever what everybody sees changes. */
  publication_version: int.default(0),
  publication_state: oneOf('published', 'unlisted').default('unlisted'),
  published_at: time.null,
});

/** What was handed in to be looked at, as it was. */
export const business_presentation_revisions = table({
  id,
  organization_id: uuid.refs('business_profiles', 'cascade').index,
  version: int,
  /** Of the draft that it was made of. */
  draft_version: int,
  content: json<PresentationContent>(),
  status: oneOf('submitted', 'approved', 'rejected').default('submitted'),
  submitted_at: now,
  decision_reason: text.null,
});

export type PresentationRevision = Row<typeof business_presentation_revisions>;
type Business = Row<typeof business_profiles>;

/**
 * With the id in it, two revisions of equal content differ. The status is left out, so approving a
 * revision doesn't change its hash.
 */
export const hashOfPresentation = ({ id, content }: PresentationRevision): string => digestOf([id, content]);

/**
 * Creates the row when it is first asked for, so merely opening the editor may write. The versions
 * then start at 0 and the state at unlisted.
 */
export const presentationOf = (db: Database, organization_id: string): Row<typeof business_presentations> =>
  db(business_presentations).get(organization_id) ??
  db(business_presentations).insert({ organization_id, content: emptyPresentation });

/** The latest first. */
export const listRevisions = (db: Database, organization_id: string): readonly PresentationRevision[] =>
  db(business_presentation_revisions)
    .where({ organization_id })
    .sort((one, other) => other.version - one.version);

/**
 * Null, because the team sees the products without choosing a country.
 */
const describeAll = (db: Database, business: Business) =>
  listPublicProducts(db, business).map(product => describeProduct(db, business, product, null));

/** The products that a presentation shows. Undefined when one of them can't be seen by everybody. */
export function findShownProducts(db: Database, business: Business, content: PresentationContent) {
  // Compares the counts: if three are wanted and two are public, the answer is undefined. So it is
  // for a presentation without products. Those found come in the order of the public list, not of
  // the presentation.
  const wanted = listProducts(content);
  const found = describeAll(db, business).filter(({ productId }) => wanted.includes(productId));
  return wanted.length > 0 && found.length === wanted.length ? found : undefined;
}

/** The presentation as those who write it see it, and what each of them may do now. */
export function describeEditor(db: Database, organization_id: string, role: TeamRole) {
  const business = db(business_profiles).need(organization_id);
  const { version, content, updated_at, ...publication } = presentationOf(db, organization_id);
  // The first one tells whether the draft was already handed in: if both it and the draft are at
  // 4, submitting stays off until a save makes the draft 5.
  const revisions = listRevisions(db, organization_id);
  const isPublisher = productPublishers.some(one => one === role);
  const isEditor = productEditors.some(one => one === role);
  // Searched in all revisions, not in the 25 listed below, so an old one that is still published
  // is found.
  const shown = revisions.find(({ id }) => id === publication.published_revision_id);
  return {
    organizations: [{ id: organization_id, displayName: business.display_name }],
    selectedOrganizationId: organization_id,
    can: {
      saveDraft: isEditor,
      submit:
        isEditor && revisions[0]?.draft_version !== version && findShownProducts(db, business, content) !== undefined,
      publish: isPublisher && revisions.some(({ status }) => status === 'approved'),
      unpublish: isPublisher && publication.publication_state === 'published',
      // What a business writes on its page is no part of this here.
      createPost: false,
      publishPost: false,
    },
    draft: { version, content, updatedAt: updated_at },
    revisions: revisions.slice(0, 25).map(revision => ({
      revisionId: revision.id,
      snapshotHash: hashOfPresentation(revision),
      version: revision.version,
      status: revision.status,
      submittedAt: revision.submitted_at,
      decisionReason: revision.decision_reason,
    })),
    publication: shown
      ? {
          revisionId: shown.id,
          snapshotHash: hashOfPresentation(shown),
          version: publication.publication_version,
          state: publication.publication_state,
          publishedAt: publication.published_at,
        }
      : null,
    eligibleProducts: describeAll(db, business),
    posts: [],
  };
}

/**
 * Has the same content fields as a presentation that is ready, just empty, so a page can read
 * either.
 */
const none = { state: 'none', publication: null, validUntil: null, ...emptyPresentation };

/** What everybody sees of it. */
export function describePublishedPresentation(db: Database, { organization_id }: Business) {
  // Doesn't use presentationOf, which would insert a row when somebody merely visits the page.
  const presentation = db(business_presentations).get(organization_id);
  // Without a row all three are undefined, which ends in none below.
  const { published_revision_id, publication_state, publication_version: version } = presentation ?? {};
  const shown = published_revision_id && db(business_presentation_revisions).get(published_revision_id);
  // Both are checked, since unpublishing leaves the revision's id in place and changes the state.
  if (!shown || publication_state !== 'published') return none;
  // This version counts changes of the publication; it isn't the revision's own number.
  const publication = { revisionId: shown.id, snapshotHash: hashOfPresentation(shown), version };
  return {
    state: 'ready',
    validUntil: null,
    ...shown.content,
    publication: { ...publication, publishedAt: presentation?.published_at },
  };
}
