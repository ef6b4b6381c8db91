import css from '@eslint/css'
import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import { mergeProcessors } from 'eslint-merge-processors'
import vue from 'eslint-plugin-vue'
import vueBlocks from 'eslint-processor-vue-blocks'
import ts from 'typescript-eslint'
import { imports } from './build/lint/imports.ts'
import { phones } from './build/lint/phones.ts'
import { screens } from './build/lint/screens.ts'

/** The features. Each may import from those before it. */
const features = [
  'site',
  'address',
  'account',
  'member',
  'served',
  'qualifications',
  'coupons',
  'support',
  'goods',
  'stores',
  'notes',
  'articles',
  'cart',
  'payment',
  'checkout',
  'orders',
  'wallet',
  'promotions',
  'layouts',
  'games',
  'staff',
  'distribution',
  'zones',
].map((name) => `features/${name}`)

/** The folders of the development shop. Each may import from those before it. */
const shopFolders = [
  'pictures',
  'uploads',
  'catalogue',
  'site',
  'address',
  'account',
  'served',
  'member',
  'qualifications',
  'coupons',
  'goods',
  'stores',
  'notes',
  'articles',
  'payment',
  'orders',
  'checkout',
  'wallet',
  'promotions',
  'cart',
  'layouts',
  'games',
  'support',
  'staff',
  'distribution',
  'zones',
]

/** The functions that open or leave a screen, and what runs a function after an answer or a pause. */
const navigation = {
  leads: [
    ...['push', 'replace', 'relaunch', 'back'],
    ...['redirectTo', 'goBack', 'leaveTo', 'leaveToNew', 'toLogin', 'refreshCurrentPage', 'diyRedirectTo'],
    ...['openPopup', 'openLogin', 'openLoginAuth', 'logInFirst', 'leaveAfterLogin', 'openPayResult'],
    ...['openAddressBook', 'openCategorySku', 'openLaunch', 'openPresale', 'openTopic'],
  ],
  later: ['then', 'catch', 'finally', 'setTimeout', 'nextTick', 'loaded', 'refused'],
}

/** The compiler doesn't check the names in `...{ a, b }` against the expected type, so a misspelt one would pass. */
const uncheckedFields = [{ selector: 'SpreadElement > ObjectExpression', message: 'Write the fields out.' }]

/** Code of a screen that runs without a tap: when the screen opens, or when its data arrives or is refused. */
const unasked = [
  'Program > :matches(ExpressionStatement, IfStatement)',
  'Property[key.name=/^(loaded|refused)$/] > :function',
]
const pushes = unasked.map((place) => ({
  selector: `${place} CallExpression[callee.name='redirectTo'][arguments.length<3]`,
  message: 'The back key would lead into this screen again. Leave it with leaveTo.',
}))

export default ts.config(
  { ignores: ['dist', 'node_modules'] },
  {
    files: ['**/*.{js,ts,vue}'],
    extends: [js.configs.recommended, ts.configs.strict, vue.configs['flat/recommended'], prettier],
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: {
      // The compiler knows every name. ESLint would need a list of the browser's and Node's.
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', caughtErrors: 'none' }],
      eqeqeq: 'error',
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-invalid-void-type': 'off',
      'vue/block-lang': ['error', { script: { lang: 'ts' } }],
      'vue/component-api-style': ['error', ['script-setup']],
      // Without a type, a button within a form sends it.
      'vue/html-button-has-type': 'error',
      // Screens and components carry the names of their addresses and tags.
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'no-restricted-syntax': ['error', ...uncheckedFields],
    },
  },
  {
    files: ['{src,shop}/**/*.{ts,vue}'],
    plugins: { imports },
    rules: {
      'imports/no-circle': 'error',
      'imports/for-node': 'error',
    },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    rules: { 'imports/one-way': ['error', ['platform', 'services', 'ui', ...features, 'screens', 'app']] },
  },
  { files: ['shop/**/*.ts'], rules: { 'imports/one-way': ['error', shopFolders] } },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { phones },
    rules: {
      // What `src/platform/missing.ts` supplies.
      'phones/supported': ['error', ['findLast', 'findLastIndex', 'Object.hasOwn', 'URL.canParse']],
      // A file with one of these doesn't even start on old phones, and the build can't translate them.
      'no-restricted-syntax': [
        'error',
        ...uncheckedFields,
        ...pushes,
        { selector: 'Literal[regex.pattern=/\\(\\?<[=!]/]', message: 'Old iPhones have no lookbehind.' },
        { selector: 'Literal[regex.flags=/[dv]/]', message: 'Old phones lack the flags d and v.' },
        { selector: 'AwaitExpression:not(:function *)', message: 'Old phones only await inside functions.' },
      ],
    },
  },
  {
    files: ['src/{services,ui,features,screens,app}/**/*.{ts,vue}'],
    ignores: ['**/*.test.ts'],
    plugins: { screens },
    rules: { 'screens/still-here': ['error', navigation] },
  },
  {
    files: ['src/**/*.vue'],
    processor: mergeProcessors([
      vue.processors['.vue'],
      vueBlocks({ blocks: { styles: true, script: false, template: false } }),
    ]),
  },
  {
    files: ['src/**/*.css'],
    plugins: { css },
    language: 'css/css',
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'Dimension[unit=/^[dls]v/]:not(Atrule[name="supports"] *)',
          message: 'Old phones don’t know this unit. Use var(--app-height).',
        },
        {
          selector: 'Declaration[property=/^inset|-(block|inline)$/] Function[name="var"]',
          message: 'The build can’t translate this for old phones. Name the sides, such as top.',
        },
      ],
      // The year of the oldest phones' browsers.
      'css/use-baseline': [
        'error',
        {
          available: 2020,
          allowProperties: [
            // The build translates these.
            'appearance',
            'backdrop-filter',
            'inset',
            'inset-block',
            'inset-inline',
            'margin-block',
            'margin-inline',
            'mask-image',
            'padding-block',
            'padding-inline',
            'user-select',
            // Nothing breaks where these are unknown.
            'accent-color',
            'contain',
            'contain-intrinsic-size',
            'content-visibility',
            'outline',
            'overscroll-behavior',
            'resize',
            'scroll-behavior',
            'scroll-padding-bottom',
            'scroll-snap-stop',
            'scroll-snap-type',
            'scrollbar-width',
            'text-wrap',
          ],
          allowPropertyValues: {
            'overflow-wrap': ['anywhere'],
            width: ['fit-content'],
            height: ['fit-content'],
          },
          allowSelectors: ['is'],
        },
      ],
    },
  },
)
