/**
 * Carries the English text for arranging products into business categories: editing a draft, AI
 * suggestions, review and publication, with its type merged into `English`. Error texts are
 * grouped by operation because one code can need different advice: `categoryRead.INVALID_RESPONSE`
 * says to try again, but `categoryRefusal.INVALID_RESPONSE` says the save may be unconfirmed and
 * the exact change must be retried. Keys are flat, dots included: `history`, `current` and
 * `review.status` are strings and also prefixes of longer keys, so splitting on dots into nested
 * objects would make them collide.
 */
export const categories = {
  add: 'Create category',
  'archive.body': 'Its products leave this draft. Your page stays as it is until you publish again.',
  'archive.confirm': 'Add archive to draft',
  'archive.title': 'Prepare this category for archiving?',
  'archive.verb': 'Archive',
  capacity: 'Distinct products in draft and retained profile links together use at most 6 places.',
  'categoryRead.BUSINESS_VERIFICATION_REQUIRED': 'Category information for this business is currently unavailable.',
  'categoryRead.INVALID_RESPONSE':
    'The action could not be completed. Your draft is kept; check the details and try again.',
  'categoryRead.PERMISSION_DENIED': 'Category information for this business is currently unavailable.',
  'categoryRefusal.BUSINESS_VERIFICATION_REQUIRED': 'Category information for this business is currently unavailable.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'This category has no place left.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED': 'This category or slot changed. Choose it again from the current list.',
  'categoryRefusal.INVALID_RESPONSE':
    'The save outcome could not be confirmed. Retry this exact change rather than starting a new one.',
  'categoryRefusal.NETWORK':
    'The save outcome could not be confirmed. Retry this exact change rather than starting a new one.',
  'categoryRefusal.PERMISSION_DENIED': 'Category information for this business is currently unavailable.',
  'categoryRefusal.SUGGESTIONS_REFUSED':
    'The suggestions could not be added. Check the current categories and available slots.',
  'categoryRefusal.VALIDATION_ERROR': 'Check the category name and short name.',
  'categoryRefusal.VERSION_CONFLICT': 'This category or slot changed. Choose it again from the current list.',
  changed: 'Changes not submitted yet',
  choose: 'Choose products',
  current: 'Current profile publication',
  'current.none': 'No category publication yet',
  edit: 'Edit category',
  empty: 'No categories yet',
  heading: 'Business categories',
  hint: 'Organize products around the way your business works.',
  history: 'Review history',
  'history.latest': 'The latest 25 submissions are shown.',
  kept: 'Profile link retained',
  missing: 'Product information unavailable',
  moreAria: 'More for {{name}}',
  name: 'Category name',
  'new': 'New category',
  outdated: 'The draft changed after this submission. The new arrangement needs its own review.',
  overtaken: 'Overtaken by later changes',
  places: '{{count}} / {{most}} product places',
  'publicationRead.BUSINESS_VERIFICATION_REQUIRED':
    'Publication information for this business is currently unavailable.',
  'publicationRead.INVALID_RESPONSE': 'The action could not be completed. Refresh the information before trying again.',
  'publicationRead.PERMISSION_DENIED': 'Publication information for this business is currently unavailable.',
  'publicationRefusal.BUSINESS_VERIFICATION_REQUIRED':
    'Publication information for this business is currently unavailable.',
  'publicationRefusal.INVALID_RESPONSE':
    'The result could not be confirmed. Retry this exact action before starting another one.',
  'publicationRefusal.NETWORK':
    'The result could not be confirmed. Retry this exact action before starting another one.',
  'publicationRefusal.PERMISSION_DENIED': 'Publication information for this business is currently unavailable.',
  'publicationRefusal.REVIEW_REQUIRED':
    'The draft changed after this submission. The new arrangement needs its own review.',
  'publicationRefusal.VERSION_CONFLICT':
    'The action could not be completed. Refresh the information before trying again.',
  'publish.body':
    'The reviewed category and product assignments are applied together. Global product publication and advertising rights remain independent.',
  'publish.confirm': 'Confirm publication',
  'publish.question': 'Apply this approved revision to your profile?',
  'publish.verb': 'Publish this revision',
  'publishing.separate':
    'Review and publication are separate steps. An approved revision changes the profile only when you publish it.',
  'publishing.title': 'Profile publication',
  'retry.action': 'Retry the same action',
  'retry.request': 'Retry the same request',
  'retry.save': 'Retry the same save',
  'review.changed': 'The business draft changed after this submission. This revision is not open for a decision.',
  'review.closed': 'This revision is not currently open for a new review decision.',
  'review.draft': 'Draft version',
  'review.empty': 'This revision has no categories. Publishing it withdraws the previous category arrangement.',
  'review.intro': 'Review the exact submitted revision of the business category and product assignments.',
  'review.notPublic': 'Product information is not publicly available',
  'review.products': '{{count}} / {{most}} products',
  'review.scope':
    'This decision covers only the arrangement. Publishing the profile, approving products and advertising are decided separately.',
  'review.slot': 'Slot {{number}}',
  'review.snapshot': 'Submitted category arrangement',
  'review.status': 'Current status',
  'review.status.approved': 'Approved',
  'review.status.rejected': 'Changes requested',
  'review.status.submitted': 'In review',
  revision: 'Revision {{number}}',
  save: 'Save change',
  slug: 'Short name',
  slugHelp: 'Use lowercase letters, numbers, hyphens or underscores.',
  slugTaken: 'Another category has this short name.',
  'submit.body':
    'Submitting approves no products and publishes no profile. Corvela reviews these category and product assignments separately.',
  'submit.confirm': 'Confirm submission',
  'submit.question': 'Submit this saved draft for review?',
  'suggest.agree': 'I have checked these details and agree to use them to prepare category suggestions.',
  'suggest.cancel': 'Cancel preparation',
  'suggest.cancelBody':
    'The request can be cancelled if preparation has not started. You can request another category suggestion later.',
  'suggest.cancelled': 'The previous preparation was cancelled. Check your details and start again.',
  'suggest.cancelTitle': 'Cancel category preparation?',
  'suggest.confirmCancel': 'Cancel request',
  'suggest.country': 'Country (optional)',
  'suggest.description': 'Describe your business',
  'suggest.descriptionHelp': 'Explain what you do, who you serve and what distinguishes your business.',
  'suggest.example': 'Local test example. This suggestion was not produced by the real AI service.',
  'suggest.full': 'Free places: {{count}}. Choose no more than that.',
  'suggest.industry': 'Industry',
  'suggest.intro':
    'Describe what you do and let AI prepare your initial category layout. Edit the suggestions and choose the ones you want.',
  'suggest.invalid': 'Check category names and short names. Each short name must be unique.',
  'suggest.keep': 'Keep preparing',
  'suggest.name': 'Business name',
  'suggest.privacy': 'Only the business details entered here are used.',
  'suggest.products': 'Products and services',
  'suggest.productsHelp': 'Give examples of the products you sell or the services you offer.',
  'suggest.queued': 'Your category suggestion is waiting to be prepared.',
  'suggest.result': 'Your category suggestions',
  'suggest.resultHelp': 'Edit names and short names, then select the categories you want.',
  'suggest.selected': '{{count}} categories selected',
  'suggest.slots': 'Selected categories are added as drafts to empty available slots.',
  'suggest.take': 'Add to category draft',
  'suggest.title': 'Categories for your business',
  'suggest.unclear': 'Details to clarify',
  'suggest.verb': 'Prepare category suggestions',
  'suggest.working': 'Your category suggestion is being prepared.',
  'suggestionRefusal.INVALID_RESPONSE':
    'The action could not be completed. Your details are kept; check the status again.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'AI category preparation is currently unavailable. Your details are kept; you can arrange categories manually.',
  'suggestionRequest.INVALID_INPUT':
    'The action could not be completed. Your details are kept; check the status again.',
  'suggestionRequest.INVALID_RESPONSE':
    'The result of your request is not yet confirmed. Retry the same request to continue.',
  'suggestionRequest.NETWORK': 'The result of your request is not yet confirmed. Retry the same request to continue.',
  'suggestionRequest.PRODUCER_NOT_CONFIGURED':
    'AI category preparation is currently unavailable. Your details are kept; you can arrange categories manually.',
  'suggestionRequest.VERSION_CONFLICT':
    'The action could not be completed. Your details are kept; check the status again.',
  title: 'Categories',
  unlisted: 'Current product options are unavailable.',
  view: 'View page',
} as const;

/**
 * This file lies one folder deeper than `locales/en`, hence three `../` steps to reach
 * `pages/i18n/catalogues/english.ts`. With two, the path would point inside `locales` instead.
 */
declare module '../../../catalogues/english.ts' {
  // Merging demands agreement: if another declaration gave `English` a `categories` member of a
  // different type, the compiler would report an error.
  interface English {
    /**
     * Dotted keys stay single property names in this type, so a lookup uses
     * `categories['review.status.approved']`, not a chain of properties.
     */
    readonly categories: typeof categories;
  }
}
