import { readdirSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import tailwindcss from '@tailwindcss/vite'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { backend } from './backend/plugin.ts'

const path = (name: string) => fileURLToPath(new URL(name, import.meta.url))

/** Bundled with the code, because Android's packager leaves out files whose names begin with a dot. */
const environments = Object.fromEntries(
  readdirSync('env').map((file) => [file.replace('.env.', ''), readFileSync(`env/${file}`, 'utf8')]),
)

export default defineConfig({
  plugins: [vue(), tailwindcss(), backend()],
  resolve: { alias: { '@': path('src'), '@assets': path('assets') } },
  define: { __ENVIRONMENTS__: JSON.stringify(environments) },
  build: {
    // Class names stand in event keys and log lines.
    rolldownOptions: { output: { keepNames: true } },
  },
  worker: { format: 'es' },
  optimizeDeps: { exclude: ['@sqlite.org/sqlite-wasm'] },
  test: { include: ['src/**/*.test.ts', 'backend/**/*.test.ts'] },
})
