export const keeping = {
  'collections.count': { one: '{{count}} product', other: '{{count}} products' },
  'collections.create': 'Create collection',
  'collections.delete': 'Delete collection',
  'collections.deleteBody': 'Its products stay saved.',
  'collections.deleteQuestion': 'Delete “{{name}}”?',
  'collections.deleteVerb': 'Delete',
  'collections.name': 'Collection name',
  'collections.new': 'New collection',
  'collections.own': 'Your collections',
  'collections.rename': 'Rename collection',
  'collections.renameVerb': 'Rename',
  'library.COLLECTION_NAME_TAKEN': 'You already have a collection with this name.',
  'library.PRODUCT_UNAVAILABLE': 'This product is no longer offered.',
  'library.REVISION_CONFLICT': 'The business has just changed this product. Open it again.',
  'library.VERSION_CONFLICT': 'Your library changed elsewhere. Check its current state and try again.',
  'save.all': 'All saved products',
  'save.cardAria': 'Saved: {{name}}',
  'save.leavesCollections': 'Removing this save also removes the product from your collections.',
  'save.outdated':
    'This publication may have changed. You can remove an existing save; open the current product to add it.',
  'save.private': 'Private to you',
  'save.saved': 'Saved',
  'save.seeAll': 'See all',
  'save.title': 'Saved products',
  'save.verb': 'Save',
  'saved.empty': 'No saved products yet',
  'saved.emptyCollection': 'Nothing in this collection yet',
  'saved.emptyHint': 'Save a product on its page and find it again here.',
  'saved.gone': 'No longer offered',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly keeping: typeof keeping;
  }
}
