import tailwindcss from '@tailwindcss/vite'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vite'

/** An empty page built with the app's stack, as a baseline for the start. */
export default defineConfig({ plugins: [vue(), tailwindcss()] })
