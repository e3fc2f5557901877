import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import ts from 'typescript'
import { configs, parser } from 'typescript-eslint'

/** Gives TypeScript the same script of a component as ESLint, which would otherwise rebuild the program for each one. */
const { readFile } = ts.sys
ts.sys.readFile = (path, encoding) => {
  const text = readFile(path, encoding)
  return path.endsWith('.vue') ? /<script[^>]*>(.*?)<\/script>/s.exec(text)?.[1] : text
}

/** Each layer may import only from itself and those before it. */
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
      // HtmlContentView sanitises HTML.
      'vue/no-v-html': 'error',
      'no-restricted-properties': [
        'error',
        { object: 'URL', property: 'canParse', message: 'Older phones lack it. Take parseUrl.' },
        { object: 'vi', property: 'waitFor', message: 'It waits for only a second. Take expect.poll.' },
      ],
      // Components may change the fields of a controller that they get as a prop.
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
