export const business = {
  'about.category': 'Category',
  'about.founded': 'Founded',
  'about.location': 'Location',
  'about.title': 'About',
  'about.website': 'Website',
  'follow.failed': 'Follow information could not be loaded.',
  'page.actions': 'What you can do',
  'page.aria': 'Business profile',
  'page.namedAria': 'Business profile of {{name}}',
  'posts.empty': 'No posts yet.',
  'posts.more': 'More posts',
  'posts.products': 'Products in this post',
  'posts.title': 'Posts',
  'purchase.body':
    'Product links open in your browser at {{site}}. Purchasing and payment take place on the seller’s website.',
  'purchase.title': 'Purchasing',
  'refusal.ACCOUNT_INACTIVE': 'This account is unavailable for this action.',
  'refusal.BUSINESS_PROFILE_UNAVAILABLE': 'This business has no public page any more.',
  'refusal.MFA_REQUIRED': 'Your account requires additional session verification.',
  'refusal.PRODUCT_SHARING_OFF': 'This business doesn’t let its products be shared in communities.',
  'sections.aria': 'Profile sections',
  'sections.products': 'Products',
  'sections.showcase': 'Showcase',
  'setup.openAria': 'Open {{name}}',
  'showcase.choose': 'Choose a setup',
  'showcase.chosen': 'Products selected by the business',
  'showcase.points': 'Explore products using the numbered points.',
  'showcase.setup': 'Setup {{number}}',
  'showcase.setups': 'Setups',
  'showcase.spotlight': 'In the spotlight',
  'spotlight.aria': 'Spotlight products',
  'spotlight.chooseAria': 'Product {{number}}: {{name}}',
  'spotlight.inspectAria': 'Inspect {{name}}',
  'spotlight.next': 'Next product',
  'spotlight.paused': 'Auto-advance paused',
  'spotlight.previous': 'Previous product',
  'spotlight.resume': 'Resume',
  'spotlight.role': 'Carousel',
  'spotlight.running': 'Next product every 5 seconds',
  'spotlight.still': 'Reduced motion: auto-advance off',
  'spotlight.view': 'View product',
  'verified.body': 'Corvela verified this business’s identity. Verification does not guarantee product quality.',
  'verified.explanation':
    'Verification concerns the business identity. Check product information and purchase terms separately on the seller’s website.',
  'verified.how': 'How does verification work?',
  'verified.title': 'Verified business',
} as const;

declare module '../../catalogues/english.ts' {
  interface English {
    readonly business: typeof business;
  }
}
