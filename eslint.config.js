import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import { configs, parser } from 'typescript-eslint'

/** Whoever stands in a later folder may use the earlier ones, never the other way round. */
const layers = ['platform', 'data', 'net', 'framework', 'session', 'media', 'shared', 'features']
const upwards = layers.map((layer, height) => ({
  files: [`src/${layer}/**`],
  ignores: ['**/*.test.ts', 'src/net/testBackend.ts'],
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ regex: `^@/(?!(${layers.slice(0, height + 1).join('|')})/)` }] },
    ],
  },
}))

export default defineConfig(
  globalIgnores(['dist', 'android', 'test-results']),
  configs.recommended,
  vue.configs['flat/recommended'],
  prettier,
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser } },
  },
  {
    files: ['**/*.ts', '**/*.vue'],
    languageOptions: {
      parserOptions: {
        projectService: true,
        tsconfigRootDir: import.meta.dirname,
        extraFileExtensions: ['.vue'],
      },
    },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    files: ['**/*.ts', '**/*.vue'],
    rules: {
      'no-undef': 'off',
      'vue/require-default-prop': 'off',
      'vue/multi-word-component-names': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      // Markup from outside goes through HtmlContentView, which cleans it.
      'vue/no-v-html': 'error',
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'canParse', message: 'Older phones lack it. Take parseUrl.' },
      ],
      // A component may write the fields of the controller that its page hands over.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
    },
  },
  {
    files: ['src/**/*.ts', 'src/**/*.vue'],
    ignores: ['src/framework/navigation/**', '**/*.test.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: String.raw`CallExpression[callee.object.name='pages'] Literal[value=/^\u002f\w/]`,
          message:
            'Paths are for links and the server’s data. Open a page by the function in its feature’s routes.ts.',
        },
      ],
    },
  },
  upwards,
)
