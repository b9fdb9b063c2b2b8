export const categories = {
  add: 'Create category',
  'archive.body': 'Its products leave this draft. Your page stays as it is until you publish again.',
  'archive.title': 'Archive this category?',
  'archive.verb': 'Archive',
  capacity: 'Each category has 6 places. Products that are still on your page keep theirs until you publish.',
  'categoryRefusal.CATEGORY_CAPACITY_EXCEEDED': 'This category has no place left.',
  'categoryRefusal.CATEGORY_SLOT_OCCUPIED': 'Somebody else has changed the categories. Look at them and try again.',
  'categoryRefusal.REVIEW_REQUIRED':
    'The draft changed after this submission. The new arrangement needs its own review.',
  'categoryRefusal.VERSION_CONFLICT': 'Somebody else has changed the categories. Look at them and try again.',
  changed: 'Changes not submitted yet',
  choose: 'Choose products',
  edit: 'Edit category',
  empty: 'No categories yet',
  heading: 'Business categories',
  hint: 'Organize products around the way your business works.',
  history: 'Review history',
  kept: 'Still on your page',
  missing: 'Product information unavailable',
  moreAria: 'More for {{name}}',
  name: 'Category name',
  outdated: 'The draft changed after this submission. The new arrangement needs its own review.',
  places: '{{count}} / {{most}} product places',
  'publish.body': 'The reviewed categories and their products replace those on your page.',
  'publish.question': 'Apply this approved revision to your profile?',
  'publish.verb': 'Publish this revision',
  'review.empty': 'This revision has no categories. Publishing it withdraws the previous category arrangement.',
  'review.notPublic': 'Not public',
  slug: 'Short name',
  slugHelp: 'Use lowercase letters, numbers, hyphens or underscores.',
  slugTaken: 'Another category has this short name.',
  'suggest.agree': 'I have checked these details and agree to use them to prepare category suggestions.',
  'suggest.description': 'Describe your business',
  'suggest.industry': 'Industry',
  'suggest.name': 'Business name',
  'suggest.privacy': 'Only the business details entered here are used.',
  'suggest.products': 'Products and services',
  'suggest.productsHelp': 'Give examples of the products you sell or the services you offer.',
  'suggest.take': 'Add to category draft',
  'suggest.title': 'Categories for your business',
  'suggest.verb': 'Prepare category suggestions',
  'suggest.working': 'Your category suggestion is being prepared.',
  'suggestionRefusal.PRODUCER_NOT_CONFIGURED':
    'Category suggestions are currently unavailable. You can arrange categories yourself.',
  title: 'Categories',
  view: 'View page',
} as const;

declare module '../../../catalogues/english.ts' {
  interface English {
    readonly categories: typeof categories;
  }
}
